namespace Kestrane.Tolvik;

/// <summary>What holds the player's islands can't be read any more: the server's file, or what stands in it of this player.</summary>
/// <param name="lastCopy">When the last good copy was made; null when there is none.</param>
/// <param name="goOn">Puts the copy in its place, or makes room for a new beginning.</param>
internal sealed class DamagedProgressException(string message, DateTimeOffset? lastCopy, Func<Task> goOn, Exception cause)
    : Exception(message, cause)
{
    public DateTimeOffset? LastCopy { get; } = lastCopy;

    public Task GoOn() => goOn();
}
