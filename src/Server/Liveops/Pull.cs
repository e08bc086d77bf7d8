namespace Kestrane.Server;

/// <summary>The game's question for the timed events that run.</summary>
/// <param name="Trigger">The moment at which it asks; empty for the call that comes every minute.</param>
internal sealed record Pull(PlayerSession Player, string Trigger, DateTimeOffset Now)
{
    public const string START = "AppLoad";
}
