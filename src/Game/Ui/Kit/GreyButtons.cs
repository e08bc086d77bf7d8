namespace Kestrane.Ombrix;

internal static class GreyButtons
{
    /// <summary>Makes a button grey, and lets a press on it tell why. Without an obstacle, the button can be used.</summary>
    public static void SetObstacle(this Button button, string? obstacle)
    {
        button.IsInteractable = obstacle == null;
        button.WithOne<PrizeTooltip>().Render(obstacle == null ? null : new() { [Tooltip.WORDS] = obstacle });
    }
}
