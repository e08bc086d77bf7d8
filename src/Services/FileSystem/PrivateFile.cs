namespace Jorn.FileSystem;

/// <summary>Creates files that only the user who runs the program can read, as they hold keys and sign-ins.</summary>
public static class PrivateFile
{
    private const UnixFileMode FILE_RIGHTS = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    public static void CreateFolder(string folder)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, FILE_RIGHTS | UnixFileMode.UserExecute);
    }

    /// <summary>Creates the file if it doesn't exist. Others can't read it at any moment.</summary>
    public static void Create(string file)
    {
        using FileStream stream = Open(file, FileMode.OpenOrCreate);
        try
        {
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(stream.SafeFileHandle, FILE_RIGHTS);
        }
        catch (Exception exception) when (exception is UnauthorizedAccessException or IOException)
        {
            // The file system has no permissions, as on many network drives. The file can still be used there.
        }
    }

    /// <summary>Writes a new file and then renames it, so that a crash leaves either the old file or the new one.</summary>
    public static async Task Write(string file, byte[] content)
    {
        string beside = file + ".new";
        File.Delete(beside);
        using (FileStream stream = Open(beside, FileMode.CreateNew))
        {
            stream.Write(content);
            stream.Flush(flushToDisk: true);
        }
        await HeldFile.WhenReleased(() => File.Move(beside, file, overwrite: true)).ConfigureAwait(false);
    }

    private static FileStream Open(string file, FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.ReadWrite, Share = FileShare.ReadWrite };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = FILE_RIGHTS;
        return new FileStream(file, options);
    }
}
