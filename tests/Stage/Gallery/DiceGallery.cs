/*
 * Builds the picnic canvas and copies the chosen case into DiceMoment. GetReady loads the board,
 * fills tiles, bars, counters and buttons with samples, lets the player enter, and then starts a
 * turn or the change to gold without waiting for its end. The seconds given decide how far that
 * has come when GetReady returns.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The picnic at a certain moment of a visit.</summary>
/// <param name="thrown">The number that the dice show after the player's arrival; 0 for no throw.</param>
internal abstract class DiceGallery(bool isGolden = false, int thrown = 0, float seconds = 0f, bool turnsGolden = false) : CanvasLayout<DiceMoment>
{
    protected override void Build(Rect root, DiceMoment moment)
    {
        moment.canvas = root.Fill().Add(new DiceCanvasLayout());
        (moment.isGolden, moment.thrown, moment.seconds, moment.turnsGolden) = (isGolden, thrown, seconds, turnsGolden);
    }
}

internal sealed class DiceMoment : Component, ITakesItsTime
{
    private const int TILES = 28, LOCATION = 3;

    /// <summary>
    /// Repeats along the board: 14 entries cover the 28 tiles twice, so tile 16 takes entry 2,
    /// which is 2,700 CN. An amount of 0 means no prize, and such a tile is left out of the
    /// dictionary.
    /// </summary>
    private static readonly (string Code, long Amount)[] tiles =
    [
        ("", 0), ("DG", 5), ("CN", 2_700), ("DG", 5), ("DS", 2), ("DG", 10), ("", 0), ("DG", 5), ("ST", 2), ("DG", 5),
        ("CN", 3_200), ("DG", 15), ("", 0), ("GM", 1),
    ];

    [SceneData] internal DiceCanvas canvas = null!;
    [SceneData] internal bool isGolden, turnsGolden;
    [SceneData] internal int thrown;
    [SceneData] internal float seconds;

    public async Task GetReady()
    {
        await canvas.gamePlay.Load("DiceBoards/Picnic", "Characters/Fox", LOCATION, isGolden);
        canvas.gamePlay.Board.Render(
            Enumerable.Range(0, TILES).Where(tile => tiles[tile % tiles.Length].Amount > 0)
                .ToDictionary(tile => tile, tile => new DiceTilePrize(tiles[tile % tiles.Length].Code, tiles[tile % tiles.Length].Amount)),
            TILES, isGolden, withPulse: false);
        await canvas.gaeBar.Render(BarSamples.Describe("DG"), BarSamples.SCORE, timer: null, isReloaded: false, isWithDelay: false, isLock: false);
        await canvas.milestones.Render(2, 7, new Dictionary<string, object?> { ["CN"] = 86_000L });
        canvas.tokensCounter.SetValue(37, 0);
        canvas.Unlock(onlyDice: false);
        canvas.countdown.StartTimer(187_200);
        canvas.betButton.Render(2, BetTypes.mid, 1);
        canvas.spinButton.SetIsAutoPlayAllowed(true);
        await canvas.gamePlay.Enter();
        await Clock.GameDelay(1f);
        // Play isn't awaited, so the seconds count from the start of the throw; awaiting it would
        // hold GetReady back until the jump is over.
        if (thrown > 0)
            Play().Forget("Playing a turn");
        if (turnsGolden)
            canvas.gamePlay.IntroduceGoldenBoard().Forget("Turning the board to gold");
        if (seconds > 0f)
            await Clock.GameDelay(seconds);
    }

    /// <summary>
    /// The jump starts once the throw has ended, and the celebration once the jump has.
    /// </summary>
    private async Task Play()
    {
        await canvas.gamePlay.Throw(thrown, speed: 1f);
        await canvas.gamePlay.Jump(thrown, speed: 1f);
        canvas.gamePlay.Celebrate();
    }
}

[Asset("dicePicnic", Label = "Gallery")]
internal sealed class DicePicnic() : DiceGallery(thrown: 9, seconds: 2.2f);

/// <summary>
/// With seconds left at 0, GetReady returns right after starting the throw, without waiting for the
/// turn.
/// </summary>
[Asset("dicePicnicMoving", Label = "Gallery")]
internal sealed class DicePicnicMoving() : DiceGallery(thrown: 9);

[Asset("diceGolden", Label = "Gallery")]
internal sealed class DiceGolden() : DiceGallery(isGolden: true);

[Asset("diceGoldenMoving", Label = "Gallery")]
internal sealed class DiceGoldenMoving() : DiceGallery(turnsGolden: true);
