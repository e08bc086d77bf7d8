using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>Shows a moment of a flight; a strip of pictures continues from there.</summary>
/// <param name="seconds">The time since the launch; 0 on the pad.</param>
/// <param name="happen">What happens at that time; the picture is taken <paramref name="later"/> seconds after it.</param>
internal abstract class RocketPage(float seconds, Func<RocketMoment, Task>? happen = null, float later = 0f) : CanvasLayout<RocketMoment>
{
    protected override void Build(Rect screen, RocketMoment moment)
    {
        moment.canvas = screen.Fill().Add(new RocketCanvasLayout());
        (moment.seconds, moment.happen, moment.later) = (seconds, happen, later);
    }
}

internal sealed class RocketMoment : Component, ITakesItsTime
{
    private const int BET = 2;

    private static readonly RocketCourse course = new(new Dictionary<string, long> { ["CN"] = 3_800, ["GM"] = 6 }, 10, 5000.0, 2500.0, 1.2);

    [SceneData] internal RocketCanvas canvas = null!;
    [SceneData] internal float seconds, later;
    [SceneData] internal Func<RocketMoment, Task>? happen;

    private double launched = -1.0;
    private int second;
    private IReadOnlyDictionary<string, long> taken = new Dictionary<string, long>();
    private bool isCashout, isOver;

    private IReadOnlyDictionary<string, long> Worth => PrizesAt(second);

    private IReadOnlyDictionary<string, long> Bonus => taken.ToDictionary(prize => prize.Key, prize => prize.Value - prize.Value / BET);

    public async Task GetReady()
    {
        await canvas.stage.Load("Rockets/Meadow", "Rockets/Barrel", "Characters/Fox", "Characters/Bear", "Characters/Rabbit");
        canvas.Render(37, 93_600, course.BestCashoutAltitude, course.MaxPrizes.Keys);
        canvas.ruler.face.ShowFace("Avatar/fox");
        canvas.betButton.Render(BET, BetTypes.mid, 0);
        canvas.RenderHope(10, PrizesAt(10));
        await canvas.gaeBar.Render(Bar(), 145, timer: null, isReloaded: false, isWithDelay: false, isLock: false);
        if (seconds > 0f)
        {
            launched = Clock.GameTime;
            canvas.Launch(BET).Forget("Launching a sample");
            await Clock.GameDelay(seconds);
        }
        else
            await Clock.GameDelay(0.4f);

        happen?.Invoke(this).Forget("Showing a moment of a flight");
        if (later > 0f)
            await Clock.GameDelay(later);
    }

    public async Task Take()
    {
        (isCashout, taken) = (true, Worth);
        await canvas.Keep(taken, course.AltitudeAt(second));
    }

    public async Task Lose()
    {
        isOver = true;
        await canvas.Explode(isCashout: false, BET, Bonus);
        await canvas.WaitForReset();
    }

    public async Task SeeItBurst()
    {
        await Take();
        await Clock.GameDelay(2f);
        isOver = true;
        await canvas.Explode(isCashout: true, BET, Bonus);
        await canvas.WaitForReset();
    }

    public async Task ComeBack()
    {
        await Take();
        isOver = true;
        await canvas.Explode(isCashout: true, BET, Bonus);
        await canvas.Reset(taken);
    }

    public override void Update(float deltaTime)
    {
        int now = (int)(Clock.GameTime - launched);
        if (isOver || launched < 0.0 || now == second)
            return;

        second = now;
        if (second >= RocketCourse.SHORTEST)
            canvas.UpdatePrizes(second, Worth, course.AltitudeAt(second), isCashout);
    }

    private static Dictionary<string, long> PrizesAt(int second) => RocketCourse.Multiply(course.PrizesAt(second, (_, amount) => amount), BET);

    private static Dictionary<string, object?> Bar() => new()
    {
        ["currentMission"] = new Dictionary<string, object?> { ["goal"] = 400 },
        ["prizes"] = new Dictionary<string, object?> { ["CN"] = 25_000L },
        ["milestonesPrize"] = new List<MilestoneBarData>
        {
            new(60, new Dictionary<string, object?> { ["ST"] = 6L }), new(130, new Dictionary<string, object?> { ["GM"] = 4L }),
            new(210, new Dictionary<string, object?> { ["CN"] = 10_000L }), new(300, new Dictionary<string, object?> { ["GM"] = 8L }),
        },
    };
}

[Asset("rocketPad", Label = "Gallery")]
internal sealed class RocketOnPad() : RocketPage(0f);

[Asset("rocketClimb", Label = "Gallery")]
internal sealed class RocketClimb() : RocketPage(0.1f);

[Asset("rocketClouds", Label = "Gallery")]
internal sealed class RocketInClouds() : RocketPage(4.6f);

[Asset("rocketStars", Label = "Gallery")]
internal sealed class RocketAmongStars() : RocketPage(11.6f);

[Asset("rocketTaking", Label = "Gallery")]
internal sealed class RocketTaking() : RocketPage(8.2f, moment => moment.SeeItBurst());

[Asset("rocketTaken", Label = "Gallery")]
internal sealed class RocketTaken() : RocketPage(8.2f, moment => moment.SeeItBurst(), later: 3.3f);

[Asset("rocketCounted", Label = "Gallery")]
internal sealed class RocketCounted() : RocketPage(8.2f, moment => moment.SeeItBurst(), later: 6.4f);

[Asset("rocketFailing", Label = "Gallery")]
internal sealed class RocketFailing() : RocketPage(6.4f, moment => moment.Lose());

[Asset("rocketLost", Label = "Gallery")]
internal sealed class RocketLost() : RocketPage(6.4f, moment => moment.Lose(), later: 2.6f);

[Asset("rocketBack", Label = "Gallery")]
internal sealed class RocketBack() : RocketPage(8.2f, moment => moment.ComeBack(), later: 1.5f);
