namespace Kestrane.Tolvik;

/// <summary>The file that holds the player's islands can't be read any more.</summary>
/// <param name="lastCopy">When the last good copy was made; null when there is none.</param>
/// <param name="goOn">Puts the copy in the file's place, or makes room for a new one.</param>
internal sealed class DamagedProgressException(string message, DateTimeOffset? lastCopy, Action goOn, Exception cause)
    : Exception(message, cause)
{
    public DateTimeOffset? LastCopy { get; } = lastCopy;

    public void GoOn() => goOn();
}
