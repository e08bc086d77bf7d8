using System.Globalization;

namespace Kestrane.Tolvik;

/// <summary>The values that all boosters have in common: their time and their pictures.</summary>
public abstract class BoosterData
{
    public string? Id { get; set; }
    public bool HasBadge { get; set; }

    /// <summary>Seconds from the start of the booster.</summary>
    public int Duration { get; set; }
    public List<Dictionary<string, object?>>? images { get; set; }

    /// <summary>A date and time with its time zone.</summary>
    public string? TimeActivated { get; set; }

    /// <exception cref="FormatException">The start time can't be read.</exception>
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

public sealed class MultiplierBooster : BoosterData
{
    public int Multiplier { get; set; }

    public override Dictionary<string, object?> ConvertToDictionary(DateTime serverTime) =>
        new(base.ConvertToDictionary(serverTime)) { ["multiplier"] = Multiplier };
}

public sealed class DiscountBooster : BoosterData
{
    /// <summary>In percent.</summary>
    public float Discount { get; set; }

    public override Dictionary<string, object?> ConvertToDictionary(DateTime serverTime) =>
        new(base.ConvertToDictionary(serverTime)) { ["discount"] = Discount / 100f };
}

/// <summary>A booster that replaces a table of settings.</summary>
public sealed class ConfigOverrideBooster : BoosterData
{
    /// <summary>The key of the replacement in the title data.</summary>
    public string? OverrideConfig { get; set; }

    public override Dictionary<string, object?> ConvertToDictionary(DateTime serverTime) =>
        new(base.ConvertToDictionary(serverTime)) { ["config"] = OverrideConfig };
}
