/*
 * Builds the news popup: a scrolling list of rows, a docked row for buying back stolen coins, a
 * picture for an empty list and an hourglass. The parts that change are handed to the News popup,
 * which fills them in its Render. Visibility is driven by the popup's events, so the handlers here
 * only show, hide or resize.
 */
namespace Kestrane.Ombrix;

[Asset("newsPopup")]
internal sealed class NewsLayout() : VillageLayout<News>("News", "news2")
{
    /// <summary>
    /// The most news that can be shown, as News.Render only fills existing rows. With 25 news the
    /// last 5 are left out; with 3, the other 17 rows are hidden.
    /// </summary>
    private const int ROWS = 20;

    protected override void Build(Rect panel, News popup)
    {
        ScrollView window = panel.Scroll();
        Rect rows = window.Content.Column(gap: VillageTabs.GAP);
        for (int i = 0; i < ROWS; i++)
            popup.items.Add(rows.Add(new NewsRowLayout()));

        Rect dock = AddBuyBack(panel, popup);
        popup.OnDockedItem.Add(Dock);
        // Gives the list its full size until the popup raises OnDockedItem.
        Dock(isDocked: false);

        Rect empty = panel.EmptyPicture("All is quiet on your island.");
        popup.onEmptyList.Add(() => empty.Show());
        popup.onNotEmptyList.Add(() => empty.Hide());
        Image waiting = panel.Hourglass().Hidden();
        // The first row is active only when an earlier load has brought news. Those rows then stay
        // visible during a reload, and the hourglass appears only over an empty list.
        popup.onLoadingStarted.Add(() => waiting.SceneObject.SetActive(!popup.items[0].SceneObject.IsActive));
        popup.onLoadingEnded.Add(() => waiting.Hide());

        void Dock(bool isDocked)
        {
            dock.SceneObject.SetActive(isDocked);
            // The list changes its area together with the dock, or the dock would cover its last
            // rows.
            window.Fill((isDocked ? VillageTabs.ListOverDock : VillageTabs.List) with { Top = 44f });
        }
    }

    private static Rect AddBuyBack(Rect panel, News popup)
    {
        Rect dock = panel.Row(gap: 20f, padding: new(28f, 6f, 24f, 16f)).Sized(VillageTabs.ROW_WIDTH + 40f, 150f)
            .Background("cardGold").At(Spot.Bottom, y: 92f);
        popup.thief = dock.Row(gap: 20f).Grow().With<NamePlate>();
        popup.thief.face = popup.thief.Face(110f);
        Rect words = popup.thief.Column(align: Spot.Left).Grow();
        popup.thief.name = words.Text("", Look.Strong with { Size = 42f, Align = Spot.Left });
        popup.thief.line = words.Text("", Look.Body with { Size = 34f, Align = Spot.Left });
        popup.thief.line.IsOneLine = true;
        popup.thief.longestName = 250f;
        Rect loot = dock.Row(gap: 8f);
        loot.Image("coin").Sized(56f, 56f);
        popup.stealAmountText = loot.Text("", Look.Number);
        popup.buyBack = dock.PriceButton(Currencies.GEMS, 1);
        return dock;
    }
}

internal sealed class NewsRowLayout : CanvasLayout<NewsRow>
{
    protected override void Build(Rect root, NewsRow news)
    {
        PostRow row = root.Hidden().PostRow("hammer", Look.Orange with { Text = Look.Orange.Text with { Size = 44f } });
        (news.avatarCard, news.avatarButton, news.icon) = (row.Face, row.FaceButton, row.Sign);
        (news.playerName, news.time, news.message, news.revenge) = (row.Name, row.Time, row.Text, row.Answer);
        // The order must match the type numbers in NewsItem: 0 blocked, 1 attacked, 2 stolen, 3
        // befriended.
        news.icons = [.. new[] { "shield", "hammer", "coin", "heart" }.Select(root.Host.Assets.GetPicture)];
        row.Answer.Label!.Text = "Revenge";
        Badge mark = row.Face.Add(new BadgeLayout("!")).At(Spot.TopLeft, -12f, -8f);
        // The mark follows is_read, not is_new: NewsRow raises this event with true for unread
        // news.
        news.onNewItem.Add(isNew => mark.IsShown = isNew);
    }
}
