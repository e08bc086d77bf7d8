using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A board with buried treasures, at rest or during an action.</summary>
/// <param name="best">The time of the picture, in seconds.</param>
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
    private static readonly IReadOnlyDictionary<string, object?>[] finds =
        [Of(("CN", 4_000)), Of(("ST", 5)), Of(("CN", 6_000), ("GM", 2)), Of(("ST", 7)),
         Of(("GM", 4)), Of(("CN", 9_000)), Of(("ST", 10)), Of(("GM", 6))];

    [SceneData] internal FortuneChaseCanvas canvas = null!;
    [SceneData] internal Func<FortuneChaseCanvas, Task> play = null!;
    [SceneData] internal float best;
    [SceneData] internal TreasureField field = new(2, 9);

    public static Dictionary<string, object?> Of(params (string Code, long Amount)[] prizes) =>
        prizes.ToDictionary(prize => prize.Code, prize => (object?)prize.Amount);

    public async Task GetReady()
    {
        await canvas.board.Open("Characters/Pig");
        canvas.board.Render(field, [0, Math.Min(7, field.Places - 1)]);
        canvas.Render(finds, Of(("CN", 140_000), ("GM", 17)), 2, 7);
        await canvas.winnings.Render(finds[..2]);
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
internal sealed class SandFindPage()
    : TreasurePage(TreasureLook.Sand, 1.4f, canvas => canvas.Find(PLACE, TreasureMoment.Of(("CN", 6_000), ("GM", 2)), price: 1));

[Asset("treasureRockNothing", Label = "Gallery")]
internal sealed class RockNothingPage() : TreasurePage(TreasureLook.Rock, 1.6f, canvas => canvas.FindNothing(PLACE, price: 1));

[Asset("treasureRockNothingAtTheTop", Label = "Gallery")]
internal sealed class RockNothingAtTheTopPage() : TreasurePage(TreasureLook.Rock, 1.6f, canvas => canvas.FindNothing(1, price: 1));

[Asset("treasureSandNext", Label = "Gallery")]
internal sealed class SandNextPage() : TreasurePage(TreasureLook.Sand, 0.6f, canvas => canvas.WaitForNextLevel());

[Asset("treasureSandDown", Label = "Gallery")]
internal sealed class SandDownPage() : TreasurePage(TreasureLook.Sand, 0.55f, canvas => canvas.GoDown(new TreasureField(3, 9, 1)));

/// <summary>A board with other content: fewer or more places, and with the server's own background.</summary>
internal abstract class OtherTreasurePage(TreasureLook look, int places, bool hasPictures) : TreasurePage(look, 0f, _ => Task.CompletedTask)
{
    protected override void Build(Rect root, TreasureMoment moment)
    {
        base.Build(root, moment);
        Picture? ground = hasPictures ? root.Host.Assets.GetPicture("pageDig") : null;
        moment.field = new TreasureField(2, places, Ground: ground);
        if (hasPictures)
            moment.canvas.board.Dress(new Color(196, 92, 120), root.Host.Assets.GetPicture("cardBlue"), ground);
    }
}

[Asset("treasureSandFew", Label = "Gallery")]
internal sealed class SandFewPage() : OtherTreasurePage(TreasureLook.Sand, 5, hasPictures: true);

[Asset("treasureRockMany", Label = "Gallery")]
internal sealed class RockManyPage() : OtherTreasurePage(TreasureLook.Rock, 14, hasPictures: false);
