namespace Kestrane.Tarnhold;

/// <summary>The event that a bar belongs to.</summary>
/// <param name="CurrencyKey">The code of its points.</param>
/// <param name="Id">Goes with every prize, and into reports.</param>
/// <param name="DynamicImages">Its art. The first picture is that of the points.</param>
/// <param name="TimerTextColor">Of the time that it has left.</param>
/// <param name="StartingLevelAvailable">Until then the bar is locked, and says so.</param>
public sealed record BarOwner(
    string CurrencyKey, string Id, List<Dictionary<string, object?>>? DynamicImages = null, string? TimerTextColor = null,
    int StartingLevelAvailable = 0);
