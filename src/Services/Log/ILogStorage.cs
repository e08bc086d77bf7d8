namespace Vantry;

/// <summary>A target whose logs can be read back.</summary>
public interface ILogStorage
{
    /// <summary>Returns the last logs, the newest first.</summary>
    byte[]?[] GetLastLogs(int count);
}

public interface ILogsLimitedStorage
{
    /// <param name="numberOfLastBytesPerItem">The number of bytes from the end of each log; 0 for whole logs.</param>
    byte[]?[] GetLastLogs(int count, long numberOfLastBytesPerItem);
}
