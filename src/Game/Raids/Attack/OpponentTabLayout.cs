/*
 * Builds an opponent's row with face, name, stars and two buttons; the texts are empty until
 * OpponentTab.Render fills them and shows one of the buttons.
 */
namespace Kestrane.Ombrix;

internal sealed class OpponentTabLayout : CanvasLayout<OpponentTab>
{
    public const float HEIGHT = 148f;
    private const float FACE_SIZE = 108f, BUTTON_WIDTH = 240f;

    protected override void Build(Rect root, OpponentTab row)
    {
        root.Sized(FriendsRevengeLayout.ROW_WIDTH, HEIGHT);
        Rect line = root.Row(gap: 20f, padding: new(22f, 6f, 20f, 14f)).Fill().Background("row");
        row.avatarCard = line.Face(FACE_SIZE);
        row.avatarButton = row.avatarCard.With<Button>();

        Rect words = line.Column(gap: 2f, align: Spot.Left).Grow();
        row.textName = words.Text("", Look.Strong with { Align = Spot.Left });
        row.textName.IsOneLine = true;
        Rect stars = words.Row(gap: 8f);
        stars.Image("star").Sized(40f, 40f);
        row.textStars = stars.Text("", Look.Small);

        row.attack = line.SmallButton("Attack", Look.Orange, BUTTON_WIDTH);
        // It has the same width as the attack button, so the row keeps its layout when Render
        // swaps them.
        row.empty = line.SmallButton("Later", Look.Grey, BUTTON_WIDTH).Hidden();
    }
}
