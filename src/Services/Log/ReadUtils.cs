namespace Vantry;

public static class ReadUtils
{
    /// <summary>Reads a log file through a copy, so that the program that writes the file isn't disturbed.</summary>
    /// <param name="numberOfLastBytesToRead">The number of bytes from the end of the file; 0 for the whole file.</param>
    public static byte[] ReadFileContentsSafe(FileInfo file, long numberOfLastBytesToRead)
    {
        string copy = file.FullName + ".copy";
        try
        {
            // A previous copy remains if the program was killed. It is overwritten.
            File.Copy(file.FullName, copy, overwrite: true);
            using FileStream stream = File.OpenRead(copy);
            long length = numberOfLastBytesToRead > 0 ? Math.Min(numberOfLastBytesToRead, stream.Length) : stream.Length;
            stream.Seek(-length, SeekOrigin.End);
            byte[] content = new byte[length];
            stream.ReadExactly(content);
            return content;
        }
        finally
        {
            File.Delete(copy);
        }
    }
}
