namespace Kestrane.Ombrix;

[Asset("newsPopup")]
internal sealed class NewsLayout() : VillageLayout<News>("News", "news2")
{
    private const int ROWS = 20;

    protected override void Build(Rect panel, News popup)
    {
        Rect rows = panel.Scroll().Fill(VillageTabs.List with { Top = 44f }).Content.Column(gap: VillageTabs.GAP);
        for (int i = 0; i < ROWS; i++)
            popup.items.Add(rows.Add(new NewsRowLayout()));

        Rect empty = panel.EmptyPicture("All is quiet on your island.");
        popup.onEmptyList.Add(() => empty.Show());
        popup.onNotEmptyList.Add(() => empty.Hide());
        Image waiting = panel.Hourglass().Hidden();
        popup.onLoadingStarted.Add(() => waiting.SceneObject.SetActive(!popup.items[0].SceneObject.IsActive));
        popup.onLoadingEnded.Add(() => waiting.Hide());
    }
}

internal sealed class NewsRowLayout : CanvasLayout<NewsRow>
{
    protected override void Build(Rect root, NewsRow news)
    {
        PostRow row = root.Hidden().PostRow("hammer", Look.Orange with { Text = Look.Orange.Text with { Size = 44f } });
        (news.avatarCard, news.avatarButton, news.icon) = (row.Face, row.FaceButton, row.Sign);
        (news.playerName, news.time, news.message, news.revenge) = (row.Name, row.Age, row.Text, row.Answer);
        news.icons = [.. new[] { "shield", "hammer", "coin", "heart" }.Select(root.Host.Assets.GetPicture)];
        row.Answer.Label!.Text = "Revenge";
        Badge mark = row.Face.Add(new BadgeLayout("!")).At(Spot.TopLeft, -12f, -8f);
        news.onNewItem.Add(isNew => mark.IsShown = isNew);
    }
}
