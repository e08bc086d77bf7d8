namespace Kestrane.Server;

/// <summary>Thrown when a row of this player doesn't match its checksum. The work then runs again without this player.</summary>
internal sealed class DamagedPlayerException(string player) : Exception($"What is stored of {player} is damaged")
{
    public string Player { get; } = player;
}
