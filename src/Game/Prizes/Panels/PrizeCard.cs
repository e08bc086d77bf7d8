namespace Kestrane.Ombrix;

/// <summary>A prize with its picture and how much of it there is.</summary>
public class PrizeCard : PrizePanelItem
{
    [SceneData] internal Card card = null!;

    /// <summary>A plain amount keeps the picture of the layout.</summary>
    public override Task Render(object? value) => value switch
    {
        IReadOnlyDictionary<string, object?> data => card.Render(data),
        int or long => card.Render(new Dictionary<string, object?> { ["text"] = value }),
        _ => throw new ArgumentException("Can't Render non dictionary object", nameof(value))
    };

    public override void ReleaseImages() => card.ReleaseImages();
}
