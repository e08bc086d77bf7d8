using System.Globalization;

namespace Kestrane.Server;

/// <summary>Thrown at the start when the database is damaged. Nothing has been changed yet.</summary>
public sealed class DamagedDatabaseException : IOException
{
    private readonly DatabaseCopy? copy;

    internal DamagedDatabaseException(string file, DatabaseCopy copy, string problem, Exception? cause = null)
        : this(file, copy, copy.FindTime(), problem, cause)
    {
    }

    /// <summary>
    /// Creates the error for a lost log. Only changes that weren't merged into the database are lost, and the next start uses the rest.
    /// </summary>
    internal DamagedDatabaseException(string file, DateTimeOffset time)
        : base(string.Create(CultureInfo.InvariantCulture,
            $"{file}-wal is gone or damaged. What came after {time:yyyy-MM-dd HH:mm} UTC may be missing. The next start goes on with the rest.")) =>
        LastCopy = time;

    private DamagedDatabaseException(string file, DatabaseCopy copy, DateTimeOffset? lastCopy, string problem, Exception? cause)
        : base($"{file} is damaged: {problem.TrimEnd('.')}. {Advise(file, copy, lastCopy)}", cause) =>
        (this.copy, LastCopy) = (copy, lastCopy);

    /// <summary>The time of the last intact copy, which lacks all later changes. Null without a copy.</summary>
    public DateTimeOffset? LastCopy { get; }

    /// <summary>Replaces the damaged file by the last intact copy, or removes it if there is none. The damaged file is kept beside it.</summary>
    public Task GoOnFromLastCopy() => copy?.Restore() ?? Task.CompletedTask;

    private static string Advise(string file, DatabaseCopy copy, DateTimeOffset? lastCopy) => lastCopy is { } time
        ? string.Create(CultureInfo.InvariantCulture,
            $"{copy.Path} is its last good copy, from {time:yyyy-MM-dd HH:mm} UTC. "
            + $"To go on from there, delete {file}-wal, and copy the one over the other.")
        : $"There is no copy. To begin anew, move {file} and {file}-wal away.";
}
