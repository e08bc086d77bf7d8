/*
 * Builds the round badge of one partner or free place for AvatarProgress, which later decides in
 * Render and Update what is seen. The parts are stacked from back to front: track, ring, free
 * place, face, then the marks. Nearly all sizes are shares of the given size, so the badge can
 * shrink when there are many places.
 */
namespace Kestrane.Ombrix;

internal sealed class AvatarProgressLayout(float size) : CanvasLayout<AvatarProgress>
{
    /// <summary>Shares of the size.</summary>
    private const float FACE = 0.84f, MARK = 0.5f;
    private const float LONGEST_NAME = 460f, PRIZE = 64f;
    private const int OVER_ALL = 20;
    private static readonly Color track = new(120, 74, 30), planks = new(255, 196, 64);

    protected override void Build(Rect root, AvatarProgress builder)
    {
        root.Sized(size, size);
        root.Image("dot").Fill().Color = track;
        // As large as the track. The face covers all but the rim: at size 70 it is 58.8 wide,
        // which leaves 5.6 of the ring on each side.
        builder.ring = root.Image("dot").Fill();
        (builder.ring.Color, builder.ring.FillShape) = (planks, FillShape.Clockwise);
        // The field receives the plus sign, not the dot around it, so Render switches only the
        // sign.
        builder.free = root.Image("dot").Sized(size * FACE, size * FACE).At(Spot.Middle)
            .Text("+", Look.Number with { Size = size * 0.62f }).At(Spot.Middle, y: 3f);
        builder.face = root.Face(size * FACE).At(Spot.Middle);
        builder.done = root.Image("tick").Sized(size * MARK, size * MARK).At(Spot.BottomRight, -4f, -4f).Hidden();
        builder.notification = root.Add(new BadgeLayout("!")).At(Spot.TopRight, -16f, -16f);
        builder.notification.SetScale(MARK);
        AddName(root, builder);
        builder.button = root.With<Button>();
        builder.button.OnClick.Add(root.Sound("tap").Play);
    }

    /// <summary>Adds the name and the next prize below the face, from its left edge on, as the badge is at the left edge of the screen.</summary>
    private void AddName(Rect root, AvatarProgress builder)
    {
        Rect place = root.Area().Sized(LONGEST_NAME, size).At(Spot.Left);
        place.Order = OVER_ALL;
        builder.plate = place.Row(gap: 14f, padding: new(20f, 6f, 20f, 10f)).Background("chip").At(Spot.TopLeft, y: size + 4f).Hidden();
        builder.plate.SceneObject.Get<Image>()!.IgnoresPresses = true;
        builder.name = builder.plate.Text("", Look.Caption);
        builder.prize = builder.plate.Prizes(PRIZE);
    }
}
