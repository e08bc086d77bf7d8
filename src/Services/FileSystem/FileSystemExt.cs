using System.Text;

namespace Jorn.FileSystem;

/// <summary>Reads and writes texts in UTF-8 without a byte order mark. An existing mark is read as a character.</summary>
public static class FileSystemExt
{
    private const string ANY = "*";

    public static Task WriteAllTextAsync(
        this IFileSystem files, string path, string contents, CancellationToken cancellation = default) =>
        WriteText(files, path, contents, FileWriteMode.Create, cancellation);

    public static Task AppendAllTextAsync(
        this IFileSystem files, string path, string contents, CancellationToken cancellation = default) =>
        WriteText(files, path, contents, FileWriteMode.Append, cancellation);

    public static async Task<string> ReadAllTextAsync(this IFileSystem files, string path, CancellationToken cancellation = default)
    {
        byte[] content = await files.ReadAllBytesAsync(path, cancellation);
        cancellation.ThrowIfCancellationRequested();
        return Encoding.UTF8.GetString(content);
    }

    public static string ReadAllText(this IFileSystem files, string path) => Encoding.UTF8.GetString(files.ReadAllBytes(path));

    public static Task WriteAllBytesAsync(this IFileSystem files, string path, byte[] data, CancellationToken cancellation = default) =>
        files.WriteAllBytesAsync(path, data, FileWriteMode.Create, cancellation);

    public static Task AppendAllBytesAsync(this IFileSystem files, string path, byte[] data, CancellationToken cancellation = default) =>
        files.WriteAllBytesAsync(path, data, FileWriteMode.Append, cancellation);

    public static IEnumerable<string> EnumerateEntries(this IFileSystem files, string path, string pattern, bool recursive) =>
        List(files, path, pattern, recursive, FileSystemSearchOption.IncludeAll);

    public static IEnumerable<string> EnumerateFiles(this IFileSystem files, string path, string pattern = ANY, bool recursive = false) =>
        List(files, path, pattern, recursive, FileSystemSearchOption.IncludeFiles);

    public static IEnumerable<string> EnumerateFiles(this IFileSystem files, string path, bool recursive) =>
        files.EnumerateFiles(path, ANY, recursive);

    public static IEnumerable<string> EnumerateDirectories(
        this IFileSystem files, string path, string pattern = ANY, bool recursive = false) =>
        List(files, path, pattern, recursive, FileSystemSearchOption.IncludeDirectories);

    public static IEnumerable<string> EnumerateDirectories(this IFileSystem files, string path, bool recursive) =>
        files.EnumerateDirectories(path, ANY, recursive);

    private static IEnumerable<string> List(
        IFileSystem files, string path, string pattern, bool recursive, FileSystemSearchOption what) =>
        files.EnumerateEntries(path, recursive ? what | FileSystemSearchOption.Recursive : what, pattern);

    private static async Task WriteText(
        IFileSystem files, string path, string contents, FileWriteMode mode, CancellationToken cancellation)
    {
        byte[] data = Encoding.UTF8.GetBytes(contents);
        cancellation.ThrowIfCancellationRequested();
        await files.WriteAllBytesAsync(path, data, mode, cancellation);
    }
}
