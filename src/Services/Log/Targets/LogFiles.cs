namespace Vantry;

/// <summary>Reads the log files of a folder.</summary>
internal static class LogFiles
{
    private const int MAX_TRIES = 3;

    /// <summary>Returns the last logs. An entry is null if its file can't be read.</summary>
    public static byte[]?[] ReadLast(string directory, int count, long numberOfLastBytes) =>
        [.. new DirectoryInfo(directory).GetFiles().OrderByDescending(file => file.CreationTimeUtc).Take(count)
            .Select(file => Read(file, numberOfLastBytes))];

    private static byte[]? Read(FileInfo file, long numberOfLastBytes)
    {
        for (int tries = 0; tries < MAX_TRIES; tries++)
        {
            try
            {
                return ReadUtils.ReadFileContentsSafe(file, numberOfLastBytes);
            }
            catch (IOException)
            {
                // Another program may have locked the file for a moment.
            }
        }
        return null;
    }
}
