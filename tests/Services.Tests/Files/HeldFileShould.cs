using Jorn.FileSystem;

namespace Kestrane.Services.Tests;

public sealed class HeldFileShould : IDisposable
{
    private readonly TestFolder folder = new();

    public void Dispose() => folder.Dispose();

    /// <summary>Only Windows refuses to rename or delete a file that is open. All systems refuse to copy another one over it.</summary>
    [Fact]
    public async Task BeReplacedOnceItIsReleased()
    {
        string written = Path.Combine(folder, "a.new"), file = Path.Combine(folder, "a");
        await File.WriteAllTextAsync(written, "new");
        int steps = 0;
        using FileStream scanned = new(file, FileMode.Create, FileAccess.ReadWrite, FileShare.None);
        await HeldFile.WhenReleased(() =>
        {
            if (++steps == 3)
                scanned.Dispose();
            File.Copy(written, file, overwrite: true);
        });
        Assert.Equal((3, "new"), (steps, await File.ReadAllTextAsync(file)));

        // Any other failure is told at once.
        await Assert.ThrowsAsync<FileNotFoundException>(() => HeldFile.WhenReleased(() =>
        {
            steps++;
            File.Copy(written + "er", file, overwrite: true);
        }));
        Assert.Equal(4, steps);
    }
}
