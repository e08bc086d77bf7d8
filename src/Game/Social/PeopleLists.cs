namespace Kestrane.Ombrix;

/// <summary>Lists of people and letters, and what is seen instead of them.</summary>
internal static class PeopleLists
{
    private const float HOURGLASS_SIZE = 150f;

    public static void AddList(this TabItemContainer list, Rect page, ILayout<TabItemBase> row, Insets place)
    {
        list.infiniteScroll = page.List(VillageTabs.GAP).Fill(place);
        list.itemLayout = row;

        // The next time, the last entries are seen until the new ones are there.
        Image waiting = page.Image("hourglass").Sized(HOURGLASS_SIZE, HOURGLASS_SIZE).At(Spot.Middle).Breathes();
        list.OnLoadingEnd.Add(() => waiting.Hide());
    }

    /// <summary>Returns what stands there, for a way to fill the list.</summary>
    public static Rect AddEmptyPicture(this TabItemContainer list, Rect page, string text)
    {
        Rect empty = page.EmptyPicture(text);
        list.OnListEmpty.Add(() => empty.Show());
        list.OnListFull.Add(() => empty.Hide());
        list.OnListNotFull.Add(() => empty.Hide());
        return empty;
    }

    public static Rect EmptyPicture(this Rect page, string text)
    {
        Rect empty = page.Column(gap: 36f).At(Spot.Middle).Hidden();
        empty.Image("dove").Sized(320f, 320f).Breathes();
        empty.Text(text, Look.Strong);
        return empty;
    }
}
