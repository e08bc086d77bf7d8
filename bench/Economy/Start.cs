namespace Kestrane.Bench.Economy;

/// <summary>The player has opened the game.</summary>
internal sealed record Start(DateTimeOffset At, bool IsFirstOfDay)
{
    /// <summary>What opened by itself, by the popups' ids.</summary>
    public List<string> Popups { get; } = [];
}
