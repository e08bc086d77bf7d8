namespace Kestrane.Server;

/// <summary>A player's game asks what runs.</summary>
/// <param name="Trigger">The moment at which it asks; empty for the call that comes every minute.</param>
internal sealed record Pull(PlayerSession Player, string Trigger, DateTimeOffset Now)
{
    public const string START = "AppLoad";
}
