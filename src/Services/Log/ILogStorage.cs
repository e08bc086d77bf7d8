namespace Vantry;

/// <summary>A target that can give back what it wrote.</summary>
public interface ILogStorage
{
    /// <summary>The newest first.</summary>
    byte[]?[] GetLastLogs(int count);
}

public interface ILogsLimitedStorage
{
    /// <param name="numberOfLastBytesPerItem">0 for whole logs.</param>
    byte[]?[] GetLastLogs(int count, long numberOfLastBytesPerItem);
}
