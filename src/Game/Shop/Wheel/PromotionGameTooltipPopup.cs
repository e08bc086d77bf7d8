namespace Kestrane.Ombrix;

/// <summary>Shows what a game can bring, and goes by itself.</summary>
public sealed class PromotionGameTooltipPopup : PromotionGamePopup
{
    private const float MOVE_SECONDS = 0.3f, SMALLEST = 0.15f;

    [SceneData] internal Wheel wheel = null!;

    /// <summary>All that flies in.</summary>
    [SceneData] internal Rect face = null!;

    private int showing;

    public override async Task Render(
        IReadOnlyList<Dictionary<string, object?>> prizeData, List<Dictionary<string, object?>>? dynamicImages)
    {
        await base.Render(prizeData, dynamicImages);
        await WheelOfFortunePopup.ShowOn(wheel, prizeData);
    }

    /// <summary>It comes out of what was pressed.</summary>
    public void MoveToCenter(Transform origin)
    {
        face.Position = face.FromWindow(origin.WindowPoint);
        Vector2 start = face.AnchoredPosition;
        this.Animate(MOVE_SECONDS, t =>
        {
            face.AnchoredPosition = start * (1f - t);
            face.SetScale(SMALLEST + (1f - SMALLEST) * t);
        }, Curve.OutQuad);
        showing++;
        DelayClose().Forget("Closing a tooltip");
    }

    /// <summary>Unless the player has closed it, and opened it again.</summary>
    public override async Task DelayClose()
    {
        int shown = showing;
        await Clock.Delay(closeDelay, UntilDestroyed);
        if (shown == showing && SceneObject.IsActive)
            Close();
    }
}
