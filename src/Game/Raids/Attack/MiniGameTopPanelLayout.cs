/*
 * Builds a row of three buttons, each a picture on a sticker with its name below, and stores them
 * in the panel, whose click events and Render use them.
 */
namespace Kestrane.Ombrix;

/// <summary>The buttons are small, because most players attack the island that was found.</summary>
internal sealed class MiniGameTopPanelLayout : CanvasLayout<MiniGameTopPanel>
{
    private const float SIZE = 128f;

    protected override void Build(Rect root, MiniGameTopPanel panel)
    {
        Rect row = root.Row(gap: 16f);
        panel.friends = AddButton(row, "map", "Islands");
        panel.revenge = AddButton(row, "revenge", "Revenge");
        panel.facebook = AddButton(row, "thumbsUp", "Facebook");
        // It stays hidden until Render finds that the player has no friends and can connect.
        panel.facebook.Hide();
    }

    private static Button AddButton(Rect row, string picture, string name)
    {
        Rect place = row.Area().Sized(SIZE + 24f, SIZE + 32f);
        Image sign = place.Image("stickerBlue").Sized(SIZE, SIZE).At(Spot.Top);
        sign.Image(picture).Sized(SIZE * 0.62f, SIZE * 0.62f).At(Spot.Middle, y: 3f);
        place.Text(name, Look.Caption).At(Spot.Bottom);

        Button button = place.With<Button>();
        // Only the sticker shrinks, so the area that takes the press keeps its size.
        button.OnPress.Add(isDown => sign.Transform.ScaleTo(isDown ? 0.88f : 1f, 0.08f));
        button.OnClick.Add(place.Sound("tap").Play);
        return button;
    }
}
