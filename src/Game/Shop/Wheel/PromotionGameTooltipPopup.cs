namespace Kestrane.Ombrix;

/// <summary>Shows the possible prizes of a wheel game, and closes by itself.</summary>
public sealed class PromotionGameTooltipPopup : PromotionGamePopup
{
    private const float MOVE_SECONDS = 0.3f, SMALLEST = 0.15f;

    [SceneData] internal Wheel wheel = null!;

    /// <summary>The part of the popup that moves.</summary>
    [SceneData] internal Rect face = null!;

    private int showing;

    public override async Task Render(
        IReadOnlyList<Dictionary<string, object?>> prizeData, List<Dictionary<string, object?>>? dynamicImages)
    {
        await base.Render(prizeData, dynamicImages);
        await WheelOfFortunePopup.ShowOn(wheel, prizeData);
    }

    /// <summary>Moves the popup from the pressed element to the center of the screen.</summary>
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

    /// <summary>The count tells whether the player has closed and opened the popup again meanwhile.</summary>
    public override async Task DelayClose()
    {
        int shown = showing;
        await Clock.Delay(closeDelay, UntilDestroyed);
        if (shown == showing && SceneObject.IsActive)
            Close();
    }
}
