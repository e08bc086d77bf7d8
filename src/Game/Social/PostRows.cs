/*
 * Builds the common frame of a row and returns its changeable parts in a record, so that the
 * caller can fill them and add its own handlers. Name, time, text and the answer's label start
 * empty.
 */
namespace Kestrane.Ombrix;

/// <summary>The row of a letter or a piece of news: face with a sign of what it is about, name, a time, text, and an answer.</summary>
internal static class PostRows
{
    public const float HEIGHT = 148f;
    private const float FACE_SIZE = 116f, SIGN_SIZE = 62f, ANSWER_WIDTH = 212f;

    public static PostRow PostRow(this Rect root, string sign, ButtonStyle? style = null)
    {
        root.Sized(VillageTabs.ROW_WIDTH, HEIGHT);
        Rect line = root.Row(gap: 22f, padding: new(22f, 4f, 22f, 12f)).Fill().Background("row");
        Card face = line.Face(FACE_SIZE);
        Button faceButton = face.With<Button>();
        faceButton.OnClick.Add(root.Sound("tap").Play);
        // The dot is 70 wide and the sign on it 54, which leaves a rim of 8 on each side between
        // sign and face.
        Image back = face.Image("dot").Sized(SIGN_SIZE + 8f, SIGN_SIZE + 8f).At(Spot.BottomRight, -16f, -10f);
        Image about = back.Image(sign).Sized(SIGN_SIZE - 8f, SIGN_SIZE - 8f).At(Spot.Middle);

        // Face and answer have fixed widths, 116 and 212; the words take what is left.
        Rect words = line.Area().Grow();
        Rect first = words.Row(gap: 14f).At(Spot.TopLeft, y: 16f);
        Label name = first.Text("", Look.Strong with { Size = 42f });
        Label time = first.Text("", Look.Small with { Size = 28f, Color = Look.Brown * 0.6f });
        // The row's height is fixed, so a second line would run into the text below.
        name.IsOneLine = time.IsOneLine = true;
        Label text = words.Text("", Look.Body with { Size = 34f, Align = Spot.Left }).Dock(Side.Bottom, 46f, new(Bottom: 16f));
        text.IsOneLine = true;
        // Green unless the caller passes a style, as the news do with orange.
        Button answer = line.Button("", style ?? Look.Green).Sized(ANSWER_WIDTH, 104f);
        return new PostRow(face, faceButton, about, name, time, text, answer);
    }
}

internal sealed record PostRow(Card Face, Button FaceButton, Image Sign, Label Name, Label Time, Label Text, Button Answer);
