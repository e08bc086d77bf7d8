using Jorn.FileSystem;
using Vantry;

namespace Jorn.Events.Storage;

/// <summary>A file to which only whole lines are added, even if a write or the program is interrupted.</summary>
internal sealed class LineFile(IFileSystem fileSystem, string path, Logger log)
{
    public string Path { get; } = path;

    /// <summary>The size in bytes when it was last measured; 0 before the first line.</summary>
    public long Size { get; private set; }

    public void Measure() => Size = fileSystem.FileExists(Path) ? fileSystem.FileSize(Path) : 0;

    /// <summary>
    /// Ends an incomplete line, with several attempts. The program may have been killed while it was writing, and the next line must not be
    /// joined to it.
    /// </summary>
    public async Task CloseBrokenLine()
    {
        if (Size == 0)
            return;

        await Tries.Run(() =>
        {
            EndLine();
            return Task.FromResult(true);
        }, (_, failure) => log.Warn($"{Path} can't be opened.", failure)).ConfigureAwait(false);
    }

    /// <summary>Adds lines to the file, with several attempts. Throws when the last one fails.</summary>
    public async Task Append(byte[] lines)
    {
        await Tries.Run(async () =>
        {
            await fileSystem.AppendAllBytesAsync(Path, lines).ConfigureAwait(false);
            return true;
        }, (_, _) => TakeBackPart()).ConfigureAwait(false);
        Measure();
    }

    private void EndLine()
    {
        using Stream file = fileSystem.OpenStream(Path, FileWriteMode.Open, FileAccess.ReadWrite, FileShare.None);
        file.Seek(-1, SeekOrigin.End);
        if (file.ReadByte() == '\n')
            return;

        log.Warn($"The last line of {Path} is broken.");
        file.WriteByte((byte)'\n');
        Size++;
    }

    /// <summary>Removes the part that a failed attempt has written, for example on a full disk.</summary>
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
