using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A prize whose amount may grow: its number counts up while it is visible.</summary>
public sealed class PrizeCounter : PrizeCard
{
    [SceneData] internal Counter counter = null!;
    [SceneData] internal bool resetOnEnable;

    /// <summary>Shows the latest gain in the tooltip.</summary>
    [SceneData] internal Counter? toolTipCounter;

    public readonly SceneEvent OpenSecondCounter = new();

    public override async Task Render(object? value)
    {
        await base.Render(value);
        object? text = value is IReadOnlyDictionary<string, object?> data ? data["text"] : value;
        long amount = long.Parse(Convert.ToString(text, CultureInfo.InvariantCulture)!, CultureInfo.InvariantCulture);
        if (SceneObject.IsActive)
            counter.IncreaseValue(amount, 1);
        else
            counter.SetValue(amount, 0);
        toolTipCounter?.SetValue(amount, 0);
        OpenSecondCounter.Raise();
    }

    /// <summary>A counter that was shown stays active, or it couldn't go on counting.</summary>
    public override void SetActive(bool isActive)
    {
        if (!SceneObject.IsActive)
            base.SetActive(isActive);
    }

    public override void Enabled()
    {
        base.Enabled();
        if (resetOnEnable)
            counter.SetValue(0, 0);
    }
}
