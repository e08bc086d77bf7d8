using Jorn.FileSystem;
using Vantry;

namespace Jorn.Events.Storage;

/// <summary>A file that grows by whole lines, whatever happens to the disk or the program.</summary>
internal sealed class LineFile(IFileSystem fileSystem, string path, Logger log)
{
    public string Path { get; } = path;

    /// <summary>The size as last measured, in bytes. 0 before the first line.</summary>
    public long Size { get; private set; }

    public void Measure() => Size = fileSystem.FileExists(Path) ? fileSystem.FileSize(Path) : 0;

    /// <summary>The program may have been killed in the middle of a line. The next one mustn't be lost with it.</summary>
    public void CloseBrokenLine()
    {
        if (Size == 0)
            return;

        using Stream file = fileSystem.OpenStream(Path, FileWriteMode.Open, FileAccess.ReadWrite, FileShare.None);
        file.Seek(-1, SeekOrigin.End);
        if (file.ReadByte() == '\n')
            return;

        log.Warn($"The last line of {Path} is broken.");
        file.WriteByte((byte)'\n');
        Size++;
    }

    /// <summary>Throws when the last attempt has failed, too.</summary>
    public async Task Append(byte[] lines)
    {
        await Tries.Run(async () =>
        {
            await fileSystem.AppendAllBytesAsync(Path, lines).ConfigureAwait(false);
            return true;
        }, (_, _) => TakeBackPart()).ConfigureAwait(false);
        Measure();
    }

    /// <summary>Removes what a failed attempt has written, for example on a full disk.</summary>
    private void TakeBackPart()
    {
        try
        {
            if (!fileSystem.FileExists(Path) || fileSystem.FileSize(Path) <= Size)
                return;

            using Stream file = fileSystem.OpenStream(Path, FileWriteMode.Open, FileAccess.Write, FileShare.None);
            file.SetLength(Size);
        }
        catch (Exception failure)
        {
            log.Error($"{Path} may have a broken line.", failure);
        }
    }
}
