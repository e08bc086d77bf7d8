namespace Kestrane.Server;

/// <summary>Files that only the user who runs the server may read.</summary>
internal static class PrivateFile
{
    private const UnixFileMode OWNER = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Makes the file with its rights if it isn't there yet, so that it's never open to others, not even for a moment.</summary>
    public static void Create(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using FileStream stream = new(file, Options(FileMode.OpenOrCreate));
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(stream.SafeFileHandle, OWNER);
    }

    /// <summary>Writes beside the file and renames, so that a crash leaves the old one or the new one.</summary>
    public static void Write(string file, ReadOnlySpan<byte> content)
    {
        string beside = file + ".new";
        File.Delete(beside);
        using (FileStream stream = new(beside, Options(FileMode.CreateNew)))
        {
            stream.Write(content);
            stream.Flush(flushToDisk: true);
        }
        File.Move(beside, file, overwrite: true);
    }

    private static FileStreamOptions Options(FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.ReadWrite, Share = FileShare.ReadWrite };
        if (!OperatingSystem.IsWindows() && mode != FileMode.Open)
            options.UnixCreateMode = OWNER;
        return options;
    }
}
