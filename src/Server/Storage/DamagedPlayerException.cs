namespace Kestrane.Server;

/// <summary>A row of this player isn't what was written. Everybody else's work is done again, without that player.</summary>
internal sealed class DamagedPlayerException(string player) : Exception($"What is stored of {player} is damaged")
{
    public string Player { get; } = player;
}
