using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A prize with its picture and how much of it there is.</summary>
public class PrizeCard : PrizePanelItem
{
    [SceneData] internal Card card = null!;

    /// <summary>A plain amount keeps the picture of the layout.</summary>
    public override async Task Render(object? value)
    {
        await base.Render(value);
        await (value switch
        {
            IReadOnlyDictionary<string, object?> data => card.Render(data),
            int or long => card.Render(new Dictionary<string, object?> { ["text"] = value }),
            _ => throw new ArgumentException("Can't Render non dictionary object", nameof(value))
        });
        if (GetTime(value) is { } time)
            card.txt?.SetText(time);
    }

    /// <summary>How long a booster lasts; null for all other prizes.</summary>
    internal static string? GetTime(object? value) =>
        value is IReadOnlyDictionary<string, object?> prize && prize.ContainsKey(nameof(GameBoosterBundleTicket.BoosterName))
            ? $"{prize.GetValueOrDefault("text")}m"
            : null;

    public override void ReleaseImages()
    {
        base.ReleaseImages();
        card.ReleaseImages();
    }
}
