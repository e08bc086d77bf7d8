namespace Kestrane.Server;

/// <summary>A row of this player doesn't match its checksum. The work runs again with that player left out.</summary>
internal sealed class DamagedPlayerException(string player) : Exception($"What is stored of {player} is damaged")
{
    public string Player { get; } = player;
}
