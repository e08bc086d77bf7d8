namespace Kestrane.Ombrix;

/// <summary>One prize on a panel. What it looks like depends on its kind.</summary>
public abstract class PrizePanelItem : Component, IReleaseImages
{
    /// <summary>Seconds that a panel which shows one prize after the other leaves to this one.</summary>
    [SceneData] internal float displayingTime = 0.5f;

    /// <summary>Without it, presses go on to what lies below.</summary>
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
