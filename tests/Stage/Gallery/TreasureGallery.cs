using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A board with buried treasures, on which something happens or nothing yet.</summary>
/// <param name="best">Seconds until its best moment.</param>
internal abstract class TreasurePage(TreasureLook look, float best, Func<FortuneChaseCanvas, Task> play) : CanvasLayout<TreasureMoment>
{
    protected const int PLACE = 4;

    protected override void Build(Rect root, TreasureMoment moment)
    {
        moment.canvas = root.Fill().Add(new FortuneChaseCanvasLayout(look));
        (moment.best, moment.play) = (best, play);
    }
}

internal sealed class TreasureMoment : Component, ITakesItsTime
{
    private static readonly GuessedPrize[] finds =
        [new("CN", 4_000), new("ST", 5), new("CN", 6_000), new("ST", 7), new("GM", 4), new("CN", 9_000), new("ST", 10), new("GM", 6)];

    [SceneData] internal FortuneChaseCanvas canvas = null!;
    [SceneData] internal Func<FortuneChaseCanvas, Task> play = null!;
    [SceneData] internal float best;

    public async Task GetReady()
    {
        await canvas.Render(finds, 2, 7);
        canvas.board.Render(2, 0, [0, 7]);
        canvas.bank["CN"].SetValue(4_000, 0);
        canvas.bank["ST"].SetValue(5, 0);
        await Clock.GameDelay(0.5f);
        play(canvas).Forget("Playing a moment");
        await Clock.GameDelay(best);
    }
}

[Asset("treasureSand", Label = "Gallery")]
internal sealed class SandPage() : TreasurePage(TreasureLook.Sand, 0f, _ => Task.CompletedTask);

[Asset("treasureBalloons", Label = "Gallery")]
internal sealed class BalloonsPage() : TreasurePage(TreasureLook.Balloons, 0f, _ => Task.CompletedTask);

[Asset("treasureSandFind", Label = "Gallery")]
internal sealed class SandFindPage() : TreasurePage(TreasureLook.Sand, 1.4f, canvas => canvas.Find(PLACE, new GuessedPrize("CN", 6_000)));

[Asset("treasureRockNothing", Label = "Gallery")]
internal sealed class RockNothingPage() : TreasurePage(TreasureLook.Rock, 1.6f, canvas => canvas.FindNothing(PLACE));

[Asset("treasureRockNothingAtTheTop", Label = "Gallery")]
internal sealed class RockNothingAtTheTopPage() : TreasurePage(TreasureLook.Rock, 1.6f, canvas => canvas.FindNothing(1));

[Asset("treasureSandNext", Label = "Gallery")]
internal sealed class SandNextPage() : TreasurePage(TreasureLook.Sand, 0.6f, canvas => canvas.WaitForNextLevel());

[Asset("treasureSandDown", Label = "Gallery")]
internal sealed class SandDownPage() : TreasurePage(TreasureLook.Sand, 0.55f, canvas => canvas.GoDown(1));
