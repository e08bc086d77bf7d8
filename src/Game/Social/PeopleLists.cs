namespace Kestrane.Ombrix;

/// <summary>Lists of people and letters, and what is seen instead of them.</summary>
internal static class PeopleLists
{
    public static void AddList(this TabItemContainer list, Rect page, ILayout<TabItemBase> row, Insets place)
    {
        list.infiniteScroll = page.List(VillageTabs.GAP).Fill(place);
        list.itemLayout = row;

        // The next time, the last entries are seen until the new ones are there.
        Image waiting = page.Hourglass();
        list.OnLoadingEnd.Add(() => waiting.Hide());
    }

    /// <summary>Returns what stands there, for a way to fill the list.</summary>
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

    /// <summary>While nothing has come yet.</summary>
    public static Image Hourglass(this Rect page) => page.Image("hourglass").Sized(150f, 150f).At(Spot.Middle).Breathes();

    /// <summary>Tells by its name which of several was pressed.</summary>
    public static BaseButton Named(this Button button, string id)
    {
        BaseButton named = button.With<BaseButton>();
        (named.id, named.clickButton) = (id, button);
        return named;
    }
}
