using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>An object of a pinata event: intact, hit three times, or opened.</summary>
internal abstract class PinataPage(HitKind kind, WorldLayout<HitStage> world, HitState state, int hits = 0) : CanvasLayout<PinataMoment>
{
    protected override void Build(Rect root, PinataMoment moment)
    {
        root.Fill();
        moment.canvas = root.Add(new PinataCanvasLayout(kind, world));
        (moment.state, moment.hits) = (state, hits);
    }

    protected static HitState At(int current, int score, int goal) =>
        new(current, 7, score, goal, new Dictionary<string, object?> { ["CN"] = 3_000L, ["GM"] = 4L }) { Id = $"sample{current}" };
}

internal sealed class PinataMoment : Component, ITakesItsTime
{
    private static readonly Vector2[] aims = [new(0.5f, 0.1f), new(-0.3f, -0.1f), new(0.4f, 0.3f)];

    [SceneData] internal PinataCanvas canvas = null!;
    [SceneData] internal HitState state = null!;
    [SceneData] internal int hits;

    public async Task GetReady()
    {
        await canvas.Render(state, [.. Enumerable.Range(1, state.Count).Select(PrizeOf)], 24, 93_600, "PI");
        await canvas.RenderGrandPrize(state.Prize);
        await canvas.Hang(state);
        await Clock.GameDelay(0.6f);
        Play().Forget("Showing a moment");
    }

    private static Dictionary<string, object?> PrizeOf(int number) => (number % 3) switch
    {
        0 => new() { ["GM"] = 4L + number, ["CN"] = 3_000L },
        1 => new() { ["CN"] = 1_000L * number },
        _ => new() { ["ST"] = 25L * number, ["CN"] = 2_000L },
    };

    private async Task Play()
    {
        for (int i = 0; i < hits; i++)
        {
            canvas.Hit(aims[i % aims.Length], hits: 1);
            await Clock.GameDelay(0.5f);
        }

        if (state.Score + hits == state.Goal)
            await canvas.Open(state.Prize, state.IsLast);
    }
}

[Asset("pinataDonkey", Label = "Gallery")]
internal sealed class DonkeyPage() : PinataPage(HitKind.Pinata, new FeastStageLayout(), At(0, 1, 5));

[Asset("pinataDonkeyHit", Label = "Gallery")]
internal sealed class DonkeyHitPage() : PinataPage(HitKind.Pinata, new FeastStageLayout(), At(2, 9, 15), hits: 3);

[Asset("pinataDonkeyOpen", Label = "Gallery")]
internal sealed class DonkeyOpenPage() : PinataPage(HitKind.Pinata, new FeastStageLayout(), At(1, 9, 10), hits: 1);

[Asset("pinataDonkeyLast", Label = "Gallery")]
internal sealed class DonkeyLastPage() : PinataPage(HitKind.Pinata, new FeastStageLayout(), At(6, 34, 35), hits: 1);

[Asset("pinataDonkeyThird", Label = "Gallery")]
internal sealed class DonkeyThirdPage() : PinataPage(HitKind.Pinata, new FeastStageLayout(), At(2, 3, 15));

[Asset("pinataChestLast", Label = "Gallery")]
internal sealed class ChestLastPage() : PinataPage(HitKind.Chest, new DeepStageLayout(), At(6, 3, 35));

[Asset("pinataJackLast", Label = "Gallery")]
internal sealed class JackLastPage() : PinataPage(HitKind.Jack, new ToyStageLayout(), At(6, 3, 35));

[Asset("pinataChest", Label = "Gallery")]
internal sealed class ChestPage() : PinataPage(HitKind.Chest, new DeepStageLayout(), At(1, 7, 10));

[Asset("pinataChestOpen", Label = "Gallery")]
internal sealed class ChestOpenPage() : PinataPage(HitKind.Chest, new DeepStageLayout(), At(4, 24, 25), hits: 1);

[Asset("pinataJack", Label = "Gallery")]
internal sealed class JackPage() : PinataPage(HitKind.Jack, new ToyStageLayout(), At(3, 4, 20));

[Asset("pinataJackOpen", Label = "Gallery")]
internal sealed class JackOpenPage() : PinataPage(HitKind.Jack, new ToyStageLayout(), At(5, 29, 30), hits: 1);
