namespace Kestrane.Ombrix;

/// <summary>The two sides of the coin lie where the thumb is.</summary>
internal sealed class FlipACoinCanvasLayout : GuessingCanvasLayout<FlipACoinCanvas>
{
    private const float CALL_SIZE = 264f;

    protected override Color Cloth => new(15, 138, 156);
    protected override bool IsBankUpright => true;

    protected override GuessingGame AddGame(Rect screen, FlipACoinCanvas canvas, Theatre theatre)
    {
        canvas.bar = screen.Add(new PrizeBarLayout("Flip", width: 700f)).At(Spot.Top, y: 4f);

        FlipACoinGame game = theatre.With<FlipACoinGame>();
        game.coin = theatre.table.Add<TossedCoin>().Standing(0f, 0f, -0.25f);
        Rect calls = screen.Row(gap: 20f).At(Spot.BottomRight, MARGIN, 36f);
        game.AddChoice(AddCall(calls, "stickerGreen", "sprout", "Sprout"));
        game.AddChoice(AddCall(calls, "stickerOrange", "sunny", "Sun"));
        return game;
    }

    private static Button AddCall(Rect row, string plate, string picture, string word)
    {
        Image call = row.Image(plate).Sized(CALL_SIZE, CALL_SIZE);
        call.Image(picture).Sized(168f, 168f).At(Spot.Middle, y: 22f);
        call.Text(word, Look.Number with { Size = 54f }).At(Spot.Bottom, y: 14f);
        return call.With<Button>();
    }
}

[Asset("Minigame-FlipACoin")]
internal sealed class CoinSceneLayout() : EventSceneLayout<FlipACoinCanvas>(new FlipACoinCanvasLayout());
