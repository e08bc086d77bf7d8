namespace Kestrane.Ombrix;

/// <summary>One of the prizes on a wheel.</summary>
public sealed class WheelSlice : Component
{
    [SceneData] internal Image picture = null!;
    [SceneData] internal Label number = null!;
    [SceneData] internal CanvasGroup group = null!;

    /// <summary>Degrees from the first one, clockwise.</summary>
    [SceneData] internal float place;

    /// <summary>Several prizes stand here in place of the one picture.</summary>
    [SceneData] internal PrizePanel several = null!;

    /// <summary>Without an amount there is only the picture.</summary>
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
