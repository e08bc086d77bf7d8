namespace Kestrane.Tolvik;

/// <summary>The player's islands can't be read, because the server's database or the player's record in it is damaged.</summary>
/// <param name="lastCopy">The time of the last intact copy; null when there is none.</param>
/// <param name="goOn">Restores the copy or, without one, starts from the beginning.</param>
internal sealed class DamagedProgressException(string message, DateTimeOffset? lastCopy, Func<Task> goOn, Exception cause)
    : Exception(message, cause)
{
    public DateTimeOffset? LastCopy { get; } = lastCopy;

    public Task GoOn() => goOn();
}
