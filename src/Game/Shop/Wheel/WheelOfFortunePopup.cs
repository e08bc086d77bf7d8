using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Turns the wheel to the prize that was drawn. Sometimes it slows down early, to raise the tension.</summary>
public sealed class WheelOfFortunePopup : PlayablePromotionGamePopup
{
    private const float SPIN_SECONDS = 3f, SLOW_SPIN_SECONDS = 4.5f;
    private const int PERCENT = 100;

    [SceneData] internal Wheel wheel = null!;

    /// <summary>The chance in percent that the wheel stops slowly, and the delay before the popup closes after that.</summary>
    [SceneData] internal float stopSlowProbability = 50f, stopSlowCloseDelay = 6.5f;

    public readonly SceneEvent OnStopSlow = new();

    private bool useStopSlow;

    public override async Task Render(
        IReadOnlyList<Dictionary<string, object?>> prizeData, List<Dictionary<string, object?>>? dynamicImages)
    {
        await base.Render(prizeData, dynamicImages);
        await ShowOn(wheel, prizeData);
    }

    public override void StopAnimation(int index)
    {
        useStopSlow = Luck.Next(PERCENT) < stopSlowProbability;
        Land((index + wheel.Slices.Count) % wheel.Slices.Count).Forget("Turning the wheel");
    }

    public override async Task DelayClose()
    {
        await Clock.Delay(useStopSlow ? stopSlowCloseDelay : closeDelay, UntilDestroyed);
        Close();
    }

    private async Task Land(int slice)
    {
        await wheel.SpinTo(slice, useStopSlow ? SLOW_SPIN_SECONDS : SPIN_SECONDS);
        (useStopSlow ? OnStopSlow : OnStop).Raise();
    }

    /// <summary>Shows one prize on each slice.</summary>
    internal static Task ShowOn(Wheel wheel, IReadOnlyList<Dictionary<string, object?>> prizeData) =>
        Task.WhenAll(wheel.Slices.Zip(prizeData, Show));

    private static async Task Show(WheelSlice slice, Dictionary<string, object?> prize)
    {
        if (prize.Count != 1 || prize.Single() is not (string code, IReadOnlyDictionary<string, object?> data))
        {
            await slice.Render(prize);
            return;
        }

        var images = PicturePlaces.ImagesOf(data);
        Picture? picture = images is [{ } image, ..] ? await Pictures.Of(slice.Host).LoadSoon(image) : null;
        slice.Render(picture ?? slice.Host.Assets.GetPicture(code), Convert.ToInt64(data.GetValueOrDefault("text") ?? 0));
    }
}
