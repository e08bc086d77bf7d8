/*
 * Builds one ranking row: place, face, name with score, and prizes. The same layout serves the
 * list's rows and the docked copy, and fills the fields of TournamentLeaderboardItem that
 * rendering needs.
 */
namespace Kestrane.Ombrix;

/// <param name="width">In a narrower row, the name has less room.</param>
internal sealed class CupRowLayout(float width = CupRowLayout.WIDTH) : CanvasLayout<TournamentLeaderboardItem>
{
    /// <summary>
    /// Other layouts derive their row pitch and docking room from HEIGHT.
    /// </summary>
    public const float WIDTH = 936f, HEIGHT = 132f;
    private const float LONGEST_NAME = 360f, PRIZE_SIZE = 76f, PRIZES_WIDTH = 270f;

    protected override void Build(Rect root, TournamentLeaderboardItem item)
    {
        root.Sized(width, HEIGHT);
        Rect line = root.Row(gap: 20f, padding: new(22f, 6f, 26f, 14f)).Fill().Background("row");
        // The picture exists because Background was called on this row just before.
        Image plate = line.SceneObject.Get<Image>()!;
        item.item = line;

        Rect place = line.Area().Sized(84f, 88f);
        // Medal and number share one spot, so the medal starts hidden.
        Image medal = place.Image("medalGold").Sized(88f, 88f).At(Spot.Middle).Hidden();
        item.rank = place.Text("", Look.Strong with { Size = 50f }).At(Spot.Middle);

        item.avatarCard = line.Face(104f);
        item.defaultAvatar = root.Host.Assets.GetPicture("unknown");
        item.avatarButton = item.avatarCard.With<Button>();
        item.avatarButton.OnClick.Add(root.Sound("tap").Play);

        Rect words = line.Column(gap: 0f, align: Spot.Left).Grow();
        // The name absorbs the whole difference in width: a row of 890 leaves it 360 + 890 - 936 =
        // 314.
        item.playerName = words.Text("", Look.Strong with { Align = Spot.Left }).Sized(LONGEST_NAME + width - WIDTH, 48f);
        item.playerName.IsOneLine = true;
        Rect score = words.Row(gap: 8f);
        score.Image("trophy").Sized(40f, 40f).PictureId("currency_sprite");
        item.score = score.Text("", Look.Body with { Size = 36f });
        item.prizes = line.PrizesWithin(PRIZE_SIZE, PRIZES_WIDTH);

        item.ShowsPlace(plate, medal, item.rank);
    }
}
