namespace Kestrane.Ombrix;

/// <summary>The page of the island tab: the island itself behind it, and the panel of the selected building at its lower edge.</summary>
[Asset("islandPage")]
internal sealed class IslandPageLayout : CanvasLayout<IslandPage>
{
    private const float MARGIN = 32f;

    /// <summary>The title is below the balances.</summary>
    private const float TITLE_TOP = 168f;

    protected override void Build(Rect root, IslandPage page)
    {
        root.Fill();
        page.islandloader = root.SceneObject.Scene.Add(new IslandStageLayout(root));
        page.itemPlace = root.Area();

        AddTitle(root, page);
        page.islandMapButton = root.Add(new MapButtonLayout()).At(Spot.TopRight, MARGIN, TITLE_TOP);
        page.itemPopUp = root.Add(new ItemPopUpLayout());
        page.buildAllButton = root.Add(new BuildAllButtonLayout()).At(Spot.Bottom, y: ItemPopUpLayout.HEIGHT + MARGIN + 12f);
        AddContinue(root, page);
        AddOutlook(root, page);

        Image waiting = root.Hourglass().Hidden();
        page.OnLoadingStart.Add(waiting.Show);
        page.OnLoadingEnd.Add(waiting.Hide);
        page.NotifyItemSelected.Add(page.itemPopUp.PopIn);
        page.OnItemDeselect.Add(page.itemPopUp.PopOut);
    }

    private static void AddTitle(Rect root, IslandPage page)
    {
        Rect plate = root.Row(gap: 16f, padding: new(12f, 8f, 40f, 12f)).Background("chip").At(Spot.TopLeft, MARGIN, TITLE_TOP);
        Image avatar = plate.Image("fox").Sized(84f, 84f);
        page.islandPlayerCard = plate.With<Card>();
        page.islandPlayerCard.image = avatar;
        Rect names = plate.Column(align: Spot.Left);
        page.islandNameText = names.Text("", Look.Number);
        Label player = names.Text("", Look.Caption with { Color = Look.Gold });
        player.IsOneLine = true;
        page.islandPlayerCard.txt = player.With<TextHolder>();
        page.islandPlayerCard.txt.textEl = player;

        EnvironmentUiImageRender emblem = plate.Image("island").Sized(64f, 64f).With<EnvironmentUiImageRender>();
        emblem.SceneObject.Tag = EnvironmentAssetRender.ENV_TAG;
        (emblem.assetId, emblem.image) = ("emblem", emblem.SceneObject.Get<Image>()!);
    }

    private static void AddContinue(Rect root, IslandPage page)
    {
        Rect done = root.Column(gap: 24f).At(Spot.Bottom, y: MARGIN * 2f).PopsIn().Hidden();
        done.Text("What a beauty!", Look.Title);
        page.continueBtn = done.MainButton("Next island", Look.Orange).Breathes();
        page.OnIslandCompleted.Add(done.PopIn);
        page.OnCompletionCancelled.Add(done.Hide);
        page.OnNewIslandLoaded.Add(done.Hide);
    }

    private static void AddOutlook(Rect root, IslandPage page)
    {
        Rect outlook = root.Column(gap: 24f).At(Spot.Bottom, y: MARGIN * 2f).Hidden();
        outlook.Text("All islands built!", Look.Title);
        outlook.Text("The next one is on its way.", Look.Heading);
        outlook.MainButton("Admire them", Look.Blue).Breathes().OnClick.Add(page.OnOpenMap.Raise);
        page.outlook = outlook;
    }

    private sealed class MapButtonLayout : CanvasLayout<Button>
    {
        private const float SIZE = 120f;

        protected override void Build(Rect root, Button button)
        {
            root.Sized(SIZE, SIZE).Background("stickerBlue");
            Image map = root.Image("map").Sized(SIZE * 0.7f, SIZE * 0.7f).At(Spot.Middle);
            button.OnPress.Add(isDown => map.Transform.ScaleTo(isDown ? 0.88f : 1f, 0.08f));
            button.OnClick.Add(root.Sound("tap").Play);
        }
    }
}
