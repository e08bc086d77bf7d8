namespace Kestrane.Ombrix;

/// <summary>The badge at the side of the board by which the player leaves lite mode.</summary>
internal sealed class ExitLiteModeLayout : CanvasLayout<Interactable>
{
    private const float SIZE = 144f;

    protected override void Build(Rect root, Interactable badge)
    {
        root.Sized(200f, SIZE + 40f);
        badge.clickButton = root.With<Button>();
        badge.OnClick.Add(root.Sound("tapBack").Play);

        Rect face = root.Image("stickerBlue").Sized(SIZE, SIZE).At(Spot.Top).PopsIn().Rect;
        badge.clickButton.OnPress.Add(isDown => face.Transform.ScaleTo(isDown ? 0.9f : 1f, 0.08f));
        face.Image("lightStep").Sized(104f, 104f).At(Spot.Middle);
        root.Chip().At(Spot.Bottom).Text("Leave", Look.Caption);
    }
}
