/*
 * Builds the wide tile for a chase's set and hands its parts to SetOfCollection. The root takes
 * the presses and holds the badge, while the face below it shrinks under a finger. Inside the
 * face, a mask crops the paper and its lights, and the picture, name and bar lie over them.
 */
namespace Kestrane.Ombrix;

/// <summary>A set of a chase: as wide as three others, and with flames.</summary>
internal sealed class ChaseSetLayout : CanvasLayout<SetOfCollection>
{
    public const float WIDTH = 1016f, HEIGHT = 196f;
    /// <summary>
    /// The text starts 12 after the picture (14 + 236 = 250), and the name ends at 822, 16 before
    /// the gift's plate (1016 - 36 - 142 = 838).
    /// </summary>
    private const float START = 262f, NAME_WIDTH = 560f, PICTURE_SIZE = 236f;

    protected override void Build(Rect root, SetOfCollection set)
    {
        root.Sized(WIDTH, HEIGHT);
        Rect face = root.Area().Fill();
        set.rim = face.Image("cardGold").Fill();
        Rect paper = set.rim.Area().Fill(new(13f, 13f, 13f, 21f));
        paper.With<Mask>();
        set.paper = paper.Image("pageSet10").Fill(new(0f, -360f, 0f, -360f));
        paper.Image("glow").Sized(640f, 640f).At(Spot.Left, -190f).Color = new Color(255, 176, 72, 230);
        paper.Image("rays").Sized(900f, 900f).At(Spot.Left, -320f).Turns().Color = new Color(255, 230, 170, 150);
        set.rim.Image("pictureFrame").Fill().Color = Look.Gold;

        // Added to the rim and not to the masked paper: at 236 it is higher than the tile's 196
        // and would be cropped.
        set.picture = set.rim.Image("unknown").Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Left, 14f, 16f).Stirs().PictureId("set_image");
        set.picture.KeepsAspect = true;
        set.name = set.rim.Text("", Look.HeadingOnColor with { Size = 54f, Align = Spot.Left }).Sized(NAME_WIDTH, 66f).At(Spot.TopLeft, START, 26f);
        set.name.IsOneLine = true;
        set.bar = set.rim.Bar("barGold", 530f, 56f, start: 50f).At(Spot.BottomLeft, START, 40f);
        set.count = set.bar.Text("", Look.Number with { Size = 40f }).At(Spot.Middle, y: 1f);
        set.rim.Plate(142f).At(Spot.Right, 36f, 4f).Image("gift").Sized(100f, 100f).At(Spot.Middle, y: 6f);
        set.tick = face.Image("tick").Sized(84f, 84f).At(Spot.TopLeft, -10f, -10f).PopsIn().Hidden();
        set.badge = root.Add(new BadgeLayout()).At(Spot.TopRight, -8f, -12f);
        set.Moves(face, "cardGold", "cardGold");

        set.setOfCollectionButton = root.With<Button>();
        set.setOfCollectionButton.OnClick.Add(root.Sound("tap").Play);
        set.setOfCollectionButton.OnPress.Add(isDown => face.Transform.ScaleTo(isDown ? 0.97f : 1f, 0.08f));
    }
}
