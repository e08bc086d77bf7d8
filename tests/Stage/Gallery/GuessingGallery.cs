/*
 * Shows one moment of a guessing game, for a canvas derived from GuessingCanvas. GuessingGallery
 * adds the canvas and copies the case into GuessingMoment, whose GetReady dresses the canvas,
 * renders the ladder of levels, opens the board and climbs a third of the ladder. It then starts
 * Play without waiting for its end, and returns after best seconds. Play offers choices, shows a
 * win or a loss, or celebrates the grand prize, depending on isWin and choice.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A guess in a guessing game.</summary>
/// <param name="choice">The choice that the player makes; below 0 for the end of the game, after all guesses were right.</param>
/// <param name="isWin">Whether the guess is right; null before the guess.</param>
/// <param name="levels">The number of levels. The player has completed a third of them.</param>
/// <param name="best">The time of the picture, in seconds.</param>
internal abstract class GuessingGallery<T>(
    ILayout<T> layout, int choice, bool? isWin, float best, int choices = 3, bool isVip = false, int levels = 6)
    : CanvasLayout<GuessingMoment> where T : GuessingCanvas
{
    protected override void Build(Rect root, GuessingMoment moment)
    {
        moment.canvas = root.Fill().Add(layout);
        (moment.choice, moment.isWin, moment.best) = (choice, isWin, best);
        (moment.choices, moment.isVip, moment.levels) = (choices, isVip, levels);
    }
}

internal sealed class GuessingMoment : Component, ITakesItsTime
{
    /// <summary>
    /// The ladder repeats these by level, so level 14 takes entry 2. Play uses entry 3, which holds
    /// two prizes, for a win.
    /// </summary>
    private static readonly IReadOnlyDictionary<string, object?>[] prizes =
    [
        TreasureMoment.Of(("CN", 1_280)), TreasureMoment.Of(("GM", 2)), TreasureMoment.Of(("ST", 4)), TreasureMoment.Of(("CN", 1_920), ("SH", 1)),
        TreasureMoment.Of(("GM", 3)), TreasureMoment.Of(("ST", 8)),
    ];

    private static readonly IReadOnlyDictionary<string, object?> grandPrize = TreasureMoment.Of(("GM", 10), ("ST", 50));

    [SceneData] internal GuessingCanvas canvas = null!;
    [SceneData] internal int choice, choices, levels;
    [SceneData] internal bool isVip;
    [SceneData] internal bool? isWin;
    [SceneData] internal float best;

    public async Task GetReady()
    {
        canvas.Dress(isVip, "");
        // The flag is true from the fifth level on: for 2 of 6 levels, none of 3, and 11 of 15.
        await canvas.Render([.. Enumerable.Range(0, levels).Select(level => new Rung(prizes[level % prizes.Length], level > 3))], grandPrize);
        await canvas.board.Open();
        await canvas.winnings.Render(prizes[..2]);
        // Integer division: 6 levels give 2 steps, 3 give 1 and 15 give 5.
        for (int i = 0; i < levels / 3; i++)
            await canvas.GoOn();

        // Not awaited, so best counts from the start of the guess and can catch it halfway.
        Play().Forget("Playing a guess");
        await Clock.GameDelay(best);
    }

    /// <summary>
    /// isWin is tested for null first, so choice has no effect before the guess. A negative choice
    /// is tested before a win, so guessingGrandPrize celebrates although its isWin is true. On a
    /// win, Take gets the result of ShowWin together with the prize.
    /// </summary>
    private async Task Play()
    {
        // Choice i wins if i % 3 is 1; with a coin, each one does. Of 6 hats, 1 and 4 win with
        // entries 3 and 1, hat 3 is wrong but keeps entry 0, and 0, 2 and 5 have their prizes
        // emptied. Of 3 or 4 hats, 1 alone wins and the others are emptied.
        if (isWin == null)
        {
            // With many choices, some of the wrong ones have a prize, too.
            await canvas.board.Prepare(
                [.. Enumerable.Range(0, choices).Select(i => new ShownChoice(
                        canvas is FlipACoinCanvas || i % 3 == 1, prizes[i == 1 ? 3 : i == 3 && choices > 4 ? 0 : i % 3 == 1 ? 1 : 2]))
                    .Select((shown, i) => shown.IsWin || (i == 3 && choices > 4) ? shown : shown with { Prize = TreasureMoment.Of() })], round: 3);
            await canvas.board.Pick();
        }
        else if (choice < 0)
            await canvas.Celebrate(grandPrize);
        else if (isWin == true)
            await canvas.Take(await canvas.board.ShowWin(choice, prizes[3]), prizes[3]);
        else
            await canvas.board.ShowLoss(choice, TreasureMoment.Of());
    }
}

[Asset("guessingHats", Label = "Gallery")]
internal sealed class GuessingHats() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), 0, isWin: null, 0.8f);

[Asset("guessingHatsMore", Label = "Gallery")]
internal sealed class GuessingHatsMore() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), 0, isWin: null, 1.4f, choices: 4);

[Asset("guessingHatsDove", Label = "Gallery")]
internal sealed class GuessingHatsDove() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), 0, isWin: true, 1.7f);

[Asset("guessingHatsFrog", Label = "Gallery")]
internal sealed class GuessingHatsFrog() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), 1, isWin: false, 1.7f);

[Asset("guessingCoin", Label = "Gallery")]
internal sealed class GuessingCoin() : GuessingGallery<FlipACoinCanvas>(new FlipACoinCanvasLayout(), 0, isWin: null, 0.8f);

[Asset("guessingCoinWin", Label = "Gallery")]
internal sealed class GuessingCoinWin() : GuessingGallery<FlipACoinCanvas>(new FlipACoinCanvasLayout(), 1, isWin: true, 2.1f);

[Asset("guessingGrandPrize", Label = "Gallery")]
internal sealed class GuessingGrandPrize() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), -1, isWin: true, 1.1f);

[Asset("guessingHatsMany", Label = "Gallery")]
internal sealed class GuessingHatsMany() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), 0, isWin: null, 1.4f, choices: 6);

/// <summary>
/// The same case as guessingHats, but 3.6 instead of 0.8 seconds after the start.
/// </summary>
[Asset("guessingHatsMixed", Label = "Gallery")]
internal sealed class GuessingHatsMixed() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), 0, isWin: null, 3.6f);

[Asset("guessingHatsFewLevels", Label = "Gallery")]
internal sealed class GuessingHatsFewLevels() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), 0, isWin: null, 0.8f, levels: 3);

[Asset("guessingHatsManyLevels", Label = "Gallery")]
internal sealed class GuessingHatsManyLevels() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), 0, isWin: null, 0.8f, levels: 15);

[Asset("guessingHatsVip", Label = "Gallery")]
internal sealed class GuessingHatsVip() : GuessingGallery<VadizCanvas>(new VadizCanvasLayout(), 0, isWin: null, 0.8f, isVip: true);

[Asset("guessingCoinVip", Label = "Gallery")]
internal sealed class GuessingCoinVip() : GuessingGallery<FlipACoinCanvas>(new FlipACoinCanvasLayout(), 0, isWin: null, 0.8f, isVip: true);
