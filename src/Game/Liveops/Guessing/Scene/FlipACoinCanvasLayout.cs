/*
 * Lays out the coin game: the bar with the rounds, the coin on the table, and a button for each
 * side. AddGame hands these to the canvas and to FlipACoinGame, which later fills the plates and
 * labels by the index of the choice.
 */
namespace Kestrane.Ombrix;

/// <summary>Places the two sides of the coin within reach of the thumb.</summary>
internal sealed class FlipACoinCanvasLayout : GuessingCanvasLayout<FlipACoinCanvas>
{
    private const float CALL_SIZE = 264f, PRIZE_SIZE = 124f;

    protected override Color Cloth => new(15, 138, 156);
    protected override int LongestLine => 2;

    protected override GuessingGame AddGame(Rect screen, FlipACoinCanvas canvas, Theatre theatre)
    {
        canvas.bar = screen.Add(new PrizeBarLayout("Flip", width: 700f)).At(Spot.Top, y: 4f);

        FlipACoinGame game = theatre.With<FlipACoinGame>();
        game.coin = theatre.table.Add<TossedCoin>().Standing(0f, 0f, -0.25f);

        // The buttons lie on the right, and would cover faces there.
        theatre.seats = [-2.35f, -1.35f, -0.35f];
        Rect calls = screen.Row(gap: 20f).At(Spot.BottomRight, MARGIN, 36f);
        // The order decides the index: sprout is choice 0 and sun is 1, which FlipACoinGame
        // compares with SUN. Swapped, the coin would show the wrong side.
        AddCall(game, calls, "stickerGreen", "sprout", "Sprout");
        AddCall(game, calls, "stickerOrange", "sunny", "Sun");
        return game;
    }

    private static void AddCall(FlipACoinGame game, Rect row, string plate, string picture, string word)
    {
        Image call = row.Image(plate).Sized(CALL_SIZE, CALL_SIZE);
        call.Image(picture).Sized(168f, 168f).At(Spot.Middle, y: 22f);
        call.Text(word, Look.Number with { Size = 54f }).At(Spot.Bottom, y: 14f);
        game.AddChoice(call.With<Button>());

        Image prize = call.PrizePlate(PRIZE_SIZE, out PrizePanel panel).At(Spot.Top, y: -PRIZE_SIZE * 0.7f).PopsIn().Hidden();
        Label round = call.Text("", Look.Caption).At(Spot.Top, y: -PRIZE_SIZE * 0.7f - 40f);
        // Added once per button, so the entry at index i belongs to choice i. The label hangs on
        // the button, so it isn't hidden with the plate when a side has no prize.
        game.sides.Add((prize, panel, round));
    }
}

[Asset("Minigame-FlipACoin")]
internal sealed class CoinSceneLayout() : EventSceneLayout<FlipACoinCanvas>(new FlipACoinCanvasLayout(), typeof(TheatreForms));
