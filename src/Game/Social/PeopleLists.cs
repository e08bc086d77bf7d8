namespace Kestrane.Ombrix;

/// <summary>Lists of players and messages, and what is shown while they are empty or loading.</summary>
internal static class PeopleLists
{
    public static void AddList(this TabItemContainer list, Rect page, ILayout<TabItemBase> row, Insets place)
    {
        list.infiniteScroll = page.List(VillageTabs.GAP).Fill(place);
        list.itemLayout = row;

        // When the list is loaded again, the old entries stay visible instead of the hourglass.
        Image waiting = page.Hourglass();
        list.OnLoadingEnd.Add(() => waiting.Hide());
    }

    /// <summary>Returns the area, to which a button for filling the list can be added.</summary>
    public static Rect AddEmptyPicture(this TabItemContainer list, Rect page, string text)
    {
        Rect empty = page.EmptyPicture(text);
        list.ShowsWhenEmpty(empty);
        return empty;
    }

    public static void ShowsWhenEmpty(this TabItemContainer list, Rect empty)
    {
        list.OnListEmpty.Add(() => empty.Show());
        list.OnListFull.Add(() => empty.Hide());
        list.OnListNotFull.Add(() => empty.Hide());
    }

    public static Rect EmptyPicture(this Rect page, string text)
    {
        Rect empty = page.Column(gap: 36f).At(Spot.Middle).Hidden();
        empty.Image("dove").Sized(320f, 320f).Breathes();
        empty.Text(text, Look.Strong);
        return empty;
    }

    public static Image Hourglass(this Rect page) => page.Image("hourglass").Sized(150f, 150f).At(Spot.Middle).Breathes();

    /// <summary>Gives the button an id, which tells it from others in its events.</summary>
    public static BaseButton Named(this Button button, string id)
    {
        BaseButton named = button.With<BaseButton>();
        (named.id, named.clickButton) = (id, button);
        return named;
    }
}
