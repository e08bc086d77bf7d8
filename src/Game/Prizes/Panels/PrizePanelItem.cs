namespace Kestrane.Ombrix;

/// <summary>The view of a prize on a panel. Each kind of prize has its own subclass.</summary>
public abstract class PrizePanelItem : Component, IReleaseImages
{
    /// <summary>Seconds before the next prize appears, on a panel that shows them one after the other.</summary>
    [SceneData] internal float displayingTime = 0.5f;

    /// <summary>The item's tooltip. An item without one lets presses through to what lies below.</summary>
    [SceneData] internal PrizeTooltip? tooltip;

    public float DisplayingTime => displayingTime;

    /// <param name="value">An amount, or what <see cref="Tarnhold.PrizeManager"/> says of the prize.</param>
    public virtual Task Render(object? value)
    {
        tooltip?.Render(PrizeWords.Describe(value));
        return Task.CompletedTask;
    }

    public virtual void ReleaseImages() => tooltip?.ReleaseImages();

    public virtual void SetActive(bool isActive) => SceneObject.SetActive(isActive);
}
