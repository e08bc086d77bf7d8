namespace Kestrane.Ombrix;

public sealed class WheelSlice : Component
{
    [SceneData] internal Image picture = null!;
    [SceneData] internal Label number = null!;
    [SceneData] internal CanvasGroup group = null!;

    /// <summary>The angle from the first slice, clockwise.</summary>
    [SceneData] internal float place;

    /// <summary>Shown in place of the picture when the slice has several prizes.</summary>
    [SceneData] internal PrizePanel several = null!;

    /// <summary>Shows one prize. An amount of 0 is hidden.</summary>
    public void Render(Picture prize, long amount)
    {
        picture.Picture = prize;
        number.Text = amount > 0 ? Conversion.FormatNumber(amount) : "";
        Show(hasSeveral: false);
    }

    public Task Render(IReadOnlyDictionary<string, object?> prizes)
    {
        Show(hasSeveral: true);
        return several.Render(prizes);
    }

    private void Show(bool hasSeveral)
    {
        picture.SceneObject.SetActive(!hasSeveral);
        number.SceneObject.SetActive(!hasSeveral);
        several.SceneObject.SetActive(hasSeveral);
    }
}
