using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A guess in the little theatre.</summary>
/// <param name="choice">Below 0 for the end, when all guesses were right.</param>
/// <param name="isWin">What comes of it; nothing while it isn't made.</param>
/// <param name="best">Seconds until its best moment.</param>
internal abstract class GuessingGallery<T>(ILayout<T> layout, int choice, bool? isWin, float best) : CanvasLayout<GuessingMoment> where T : GuessingCanvas
{
    protected override void Build(Rect root, GuessingMoment moment)
    {
        moment.canvas = root.Fill().Add(layout);
        (moment.choice, moment.isWin, moment.best) = (choice, isWin, best);
    }
}

internal sealed class GuessingMoment : Component, ITakesItsTime
{
    private static readonly GuessedPrize[] prizes = [new("CN", 1_280), new("GM", 2), new("ST", 4), new("CN", 1_920), new("GM", 3), new("ST", 8)];

    [SceneData] internal GuessingCanvas canvas = null!;
    [SceneData] internal int choice;
    [SceneData] internal bool? isWin;
    [SceneData] internal float best;

    public async Task GetReady()
    {
        await canvas.Render(prizes, new GuessedPrize("GM", 10));
        await canvas.board.Open();
        foreach (GuessedPrize won in prizes.Take(2))
        {
            canvas.bank[won.Code].SetValue(won.Amount, 0);
            await canvas.GoOn();
        }

        Play().Forget("Playing a guess");
        await Clock.GameDelay(best);
    }

    private async Task Play()
    {
        if (isWin == null)
        {
            await canvas.board.Prepare(prizes[3], isHarder: choice == Hats.FEW);
            await canvas.board.Pick();
        }
        else if (choice < 0)
            await canvas.Celebrate(new GuessedPrize("GM", 10));
        else if (isWin == true)
            await canvas.Take(await canvas.board.ShowWin(choice, prizes[3]), prizes[3]);
        else
            await canvas.board.ShowLoss(choice);
    }
}

[Asset("guessingHats", Label = "Gallery")]
internal sealed class GuessingHats() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), 0, isWin: null, 0.8f);

[Asset("guessingHatsMore", Label = "Gallery")]
internal sealed class GuessingHatsMore() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), Hats.FEW, isWin: null, 1.4f);

[Asset("guessingHatsDove", Label = "Gallery")]
internal sealed class GuessingHatsDove() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), 0, isWin: true, 1.9f);

[Asset("guessingHatsFrog", Label = "Gallery")]
internal sealed class GuessingHatsFrog() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), 1, isWin: false, 1.7f);

[Asset("guessingCoin", Label = "Gallery")]
internal sealed class GuessingCoin() : GuessingGallery<FlipACoinCanvas>(new FlipACoinCanvasLayout(), 0, isWin: null, 0.8f);

[Asset("guessingCoinWin", Label = "Gallery")]
internal sealed class GuessingCoinWin() : GuessingGallery<FlipACoinCanvas>(new FlipACoinCanvasLayout(), 1, isWin: true, 2.1f);

[Asset("guessingGrandPrize", Label = "Gallery")]
internal sealed class GuessingGrandPrize() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), -1, isWin: true, 1.1f);
