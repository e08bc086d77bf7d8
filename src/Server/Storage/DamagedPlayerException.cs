namespace Kestrane.Server;

/// <summary>Thrown when a row of this player doesn't match its checksum. The work then runs again without this player.</summary>
internal sealed class DamagedPlayerException(string player) : Exception($"The data of {player} is damaged")
{
    public string Player { get; } = player;
}
