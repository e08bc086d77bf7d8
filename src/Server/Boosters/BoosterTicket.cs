namespace Kestrane.Server;

/// <summary>What the catalog says of a ticket.</summary>
/// <param name="AddedDuration">In seconds.</param>
internal sealed record BoosterTicket(string BoosterName, int AddedDuration);
