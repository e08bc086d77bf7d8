using System.Globalization;

namespace Kestrane.Tolvik;

/// <summary>What all boosters have in common: since when and how long they work, and what they look like.</summary>
public abstract class BoosterData
{
    public string? Id { get; set; }
    public bool HasBadge { get; set; }

    /// <summary>In seconds, from the beginning on.</summary>
    public int Duration { get; set; }
    public List<Dictionary<string, object?>>? images { get; set; }

    /// <summary>A moment with its zone.</summary>
    public string? TimeActivated { get; set; }

    /// <exception cref="FormatException">Its beginning isn't a moment.</exception>
    public virtual Dictionary<string, object?> ConvertToDictionary(DateTime serverTime)
    {
        DateTime start = DateTimeOffset.Parse(TimeActivated ?? "", CultureInfo.InvariantCulture).UtcDateTime;
        double elapsed = Math.Max(0, Math.Round((serverTime - start).TotalSeconds, MidpointRounding.ToEven));
        return new Dictionary<string, object?>
        {
            ["id"] = Id ??= "",
            ["dynamicImages"] = images,
            ["duration"] = Duration,
            ["time_activated"] = TimeActivated,
            ["seconds_remaining"] = (int)Math.Max(0, Duration - elapsed),
        };
    }
}

/// <summary>Makes more of something.</summary>
public sealed class MultiplierBooster : BoosterData
{
    public int Multiplier { get; set; }

    public override Dictionary<string, object?> ConvertToDictionary(DateTime serverTime) =>
        new(base.ConvertToDictionary(serverTime)) { ["multiplier"] = Multiplier };
}

/// <summary>Makes something cheaper.</summary>
public sealed class DiscountBooster : BoosterData
{
    /// <summary>In percent.</summary>
    public float Discount { get; set; }

    public override Dictionary<string, object?> ConvertToDictionary(DateTime serverTime) =>
        new(base.ConvertToDictionary(serverTime)) { ["discount"] = Discount / 100f };
}

/// <summary>Puts other settings in the place of the usual ones.</summary>
public sealed class ConfigOverrideBooster : BoosterData
{
    /// <summary>Their key in the title data.</summary>
    public string? OverrideConfig { get; set; }

    public override Dictionary<string, object?> ConvertToDictionary(DateTime serverTime) =>
        new(base.ConvertToDictionary(serverTime)) { ["config"] = OverrideConfig };
}
