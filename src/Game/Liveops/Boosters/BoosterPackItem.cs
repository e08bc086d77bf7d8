using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The sticker of a booster. When the booster is extended, it shows the added time.</summary>
public sealed class BoosterPackItem : Sticker
{
    private const int SECONDS_PER_MINUTE = 60;

    /// <summary>The label's parent is hidden until time is added.</summary>
    [SceneData] internal Label? amountReceivedText;
    [SceneData] internal string AmountReceiveTemplate = "+{0} Min";
    [SceneData] internal float AmountReceiveDelay = 1f;

    public readonly SceneEvent OnUpdateAmountReceivedStart = new(), OnUpdateAmountReceivedFinished = new();

    public async Task ShowAmountReceived(int secondsToGive)
    {
        OnUpdateAmountReceivedStart.Raise();
        if (amountReceivedText.Exists())
        {
            amountReceivedText.Transform.Parent!.SceneObject.SetActive(true);
            amountReceivedText.Text = string.Format(
                CultureInfo.InvariantCulture, AmountReceiveTemplate, Conversion.FormatNumber(secondsToGive / SECONDS_PER_MINUTE));
        }

        await Clock.Delay(AmountReceiveDelay, UntilDestroyed);
        OnUpdateAmountReceivedFinished.Raise();
    }
}
