namespace Kestrane.Tarnhold;

/// <param name="CurrencyKey">The code of the event's points.</param>
/// <param name="Id">The event's id, which goes with every prize and into reports.</param>
/// <param name="DynamicImages">The event's pictures. The first one is that of the points.</param>
/// <param name="TimerTextColor">The colour of the remaining time.</param>
/// <param name="StartingLevelAvailable">Below this level the bar is locked.</param>
/// <param name="PrizeHeader">The header of the popup with the bar's prizes, where the player might not know what they are for.</param>
public sealed record BarOwner(
    string CurrencyKey, string Id, List<Dictionary<string, object?>>? DynamicImages = null, string? TimerTextColor = null,
    int StartingLevelAvailable = 0, string? PrizeHeader = null);
