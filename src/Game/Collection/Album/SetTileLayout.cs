namespace Kestrane.Ombrix;

/// <summary>A set of the album in its own colour. A full set has a golden frame.</summary>
internal sealed class SetTileLayout(bool leadsToCards = true) : CanvasLayout<SetOfCollection>
{
    public const float WIDTH = 328f, HEIGHT = 350f;
    private const float PICTURE_SIZE = 178f;

    protected override void Build(Rect root, SetOfCollection tile)
    {
        root.Sized(WIDTH, HEIGHT);
        Rect face = root.Area().Fill();
        tile.rim = face.Image("card").Fill();
        Rect paper = tile.rim.Area().Fill(new(12f, 10f, 12f, 12f)), page = tile.rim.Area().Fill(new(12f, 10f, 12f, 20f));
        paper.With<Mask>().Shape = root.Host.Assets.GetPicture("cardBack");
        tile.paper = paper.Image("pageSet1").Fill();
        tile.picture = page.Image("unknown").Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Top, y: 18f).PictureId("set_image");
        tile.picture.KeepsAspect = true;
        tile.name = page.Text("", Look.HeadingOnColor with { Size = 38f, OutlineWidth = 4f }).Dock(Side.Bottom, 52f, new(10f, 0f, 10f, 68f));
        tile.bar = page.Bar("barGold", WIDTH - 66f, 50f, start: 44f).At(Spot.Bottom, y: 16f);
        tile.count = tile.bar.Text("", Look.Number with { Size = 36f }).At(Spot.Middle, y: 1f);
        tile.tick = face.Image("tick").Sized(84f, 84f).At(Spot.TopLeft, -10f, -10f).PopsIn().Hidden();
        tile.badge = root.Add(new BadgeLayout()).At(Spot.TopRight, -8f, -12f);
        tile.Moves(face, "cardGold", "card");

        if (!leadsToCards)
            return;

        tile.setOfCollectionButton = root.With<Button>();
        tile.setOfCollectionButton.OnClick.Add(root.Sound("tap").Play);
        tile.setOfCollectionButton.OnPress.Add(isDown => face.Transform.ScaleTo(isDown ? 0.95f : 1f, 0.08f));
    }
}
