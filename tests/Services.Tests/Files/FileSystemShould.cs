using Jorn.FileSystem;

namespace Kestrane.Services.Tests;

public sealed class FileSystemShould : IDisposable
{
    private readonly TestFolder folder = new();
    private readonly NetFrameworkFileSystem files = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public async Task AppendTheTextUnchanged()
    {
        string path = At("a");
        await files.AppendAllTextAsync(path, "\uFEFFë");
        await files.AppendAllTextAsync(path, "b\r\nc\n");
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => files.AppendAllTextAsync(path, "d", new CancellationToken(true)));
        Assert.Equal("\uFEFFëb\r\nc\n", await files.ReadAllTextAsync(path));
        Assert.Equal(["ëb", "c"], await files.ReadLinesAsync(path));

        await files.WriteAllBytesAsync(path, [65], (FileWriteMode)9);
        Assert.Equal("A", files.ReadAllText(path));
    }

    [Theory]
    [InlineData("*", "a ab .ab")]
    [InlineData("a?", "ab")]
    [InlineData("a*", "a ab")]
    public void ListFilesByPattern(string pattern, string expected)
    {
        foreach (string name in (string[])["a", "ab", ".ab"])
            File.WriteAllText(At(name), "");
        Directory.CreateDirectory(At("d"));
        Assert.Equal(expected.Split(' ').Select(At).Order(), files.EnumerateFiles(folder, pattern).Order());
        Assert.Equal([At("d")], files.EnumerateDirectories(folder));
        Assert.Empty(files.EnumerateEntries(folder, FileSystemSearchOption.Recursive, "*"));
        Assert.Empty(files.EnumerateFiles(At("missing")));
    }

    [Fact]
    public async Task NameTheOperationThatFailed()
    {
        await files.DeleteFileAsync(At("missing/too"));
        File.WriteAllText(At("a"), "1");
        File.WriteAllText(At("b"), "2");
        Assert.Equal("FileSize error", Assert.Throws<FileSystemIOException>(() => files.FileSize(At("c"))).Message);
        Assert.Equal("MoveFileAsync error", Assert.Throws<FileSystemIOException>(() => { _ = files.MoveFileAsync(At("a"), At("b")); }).Message);
        Assert.Equal(
            "CreateDirectoryAsync error", Assert.Throws<FileSystemIOException>(() => { _ = files.CreateDirectoryAsync(At("a/d")); }).Message);
        Assert.Equal("ReadAllBytesAsync error", (await Assert.ThrowsAsync<FileSystemIOException>(() => files.ReadAllBytesAsync(At("c")))).Message);
        Assert.Equal("2", files.ReadAllText(At("b")));
    }

    private string At(string name) => Path.Combine(folder, name);
}
