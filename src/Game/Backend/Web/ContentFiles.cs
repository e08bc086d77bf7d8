using System.Security.Cryptography;

namespace Kestrane.Tolvik;

/// <summary>
/// Pictures that aren't part of the installation. They are downloaded from the content host when needed, verified, and kept in the data folder until
/// they haven't been used for <see cref="DAYS_KEPT"/> days.
/// </summary>
internal sealed class ContentFiles : IDisposable
{
    private const int DAYS_KEPT = 60;

    /// <summary>The number of files that are downloaded at the same time. Each is in memory until it is checked, and a host may offer many.</summary>
    private const int MOST_AT_ONCE = 4;

    /// <summary>The ending of files that aren't complete yet.</summary>
    private const string NEW = ".new";

    private readonly Uri host;
    private readonly GameHost game;
    private readonly WebRequests web;
    private readonly string folder;
    private readonly Dictionary<string, Task<string?>> fetches = [];
    private Task<Dictionary<string, string>>? list;

    public ContentFiles(Uri host, GameHost game)
    {
        (this.host, this.game, web) = (host, game, new WebRequests(game));
        folder = Path.Combine(game.App.DataFolder, "content");
    }

    /// <summary>The path of the picture's file; null if the host has no such picture, or if the download fails.</summary>
    public async Task<string?> Find(string name)
    {
        if (!fetches.TryGetValue(name, out Task<string?>? fetch))
            fetches.Add(name, fetch = Fetch(name));

        string? path = await fetch;
        if (path == null)
            fetches.Remove(name);
        return path;
    }

    /// <summary>Downloads all files in a folder of the host, and returns the names of those that it got.</summary>
    public async Task<IReadOnlyList<string>> FetchAll(string label)
    {
        try
        {
            Dictionary<string, string> known = await ReadList();
            string[] names = [.. known.Keys.Where(name => name.StartsWith(label + "/", StringComparison.Ordinal)).Order(StringComparer.Ordinal)];
            List<string> found = [];
            foreach (string[] few in names.Chunk(MOST_AT_ONCE))
            {
                string?[] paths = await Task.WhenAll(few.Select(Find));
                found.AddRange(few.Where((_, index) => paths[index] != null));
            }

            return found;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            QualityEvents.SendWhole("AddressableDownload_failed", failure, label);
            return [];
        }
    }

    /// <summary>Deletes files that haven't been used for long, and what interrupted downloads have left.</summary>
    public Task Clean() => Aside(() =>
    {
        DateTime oldest = game.Clock.Provider.GetUtcNow().UtcDateTime.AddDays(-DAYS_KEPT);
        foreach (FileInfo file in new DirectoryInfo(folder) is { Exists: true } kept ? kept.GetFiles() : [])
        {
            // The folder may also hold files of the player's own.
            if (file.LastWriteTimeUtc < oldest && file.Extension is "" or NEW && IsHash(Path.GetFileNameWithoutExtension(file.Name)))
                file.Delete();
        }
    });

    public void Dispose() => web.Dispose();

    private async Task<string?> Fetch(string name)
    {
        try
        {
            if (!(await ReadList()).TryGetValue(name, out string? hash))
                return null;

            // Files are named by the hash of their content, never by their names on the host, so that no name can lead out of the folder.
            if (!IsHash(hash))
                throw new FormatException($"\"{hash}\" is no hash.");

            string path = Path.Combine(folder, hash);
            bool isKept = false;
            await Aside(() => isKept = IsKept(path, hash));
            if (isKept)
                return path;

            byte[] file = await web.LoadFile(new Uri(host, $"files/{hash}").AbsoluteUri);
            Task keeping = Keep(file, path, hash);
            game.HoldClockFor(keeping);
            await keeping;
            return path;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            QualityEvents.SendWhole("AddressableDownload_failed", failure, name);
            return null;
        }
    }

    /// <summary>Reads the host's list once; after a failure, the next call tries again.</summary>
    private async Task<Dictionary<string, string>> ReadList()
    {
        Task<Dictionary<string, string>> reading = list ??= Read();
        try
        {
            return await reading;
        }
        catch
        {
            if (list == reading)
                list = null;
            throw;
        }

        async Task<Dictionary<string, string>> Read()
        {
            try
            {
                return await web.LoadJsonFromUrl<Dictionary<string, string>>(new Uri(host, "files").AbsoluteUri) ?? [];
            }
            catch (WebRequestException failure) when (failure.ResponseCode == 404)
            {
                // The host has no such files.
                return [];
            }
        }
    }

    private bool IsKept(string path, string hash)
    {
        if (!File.Exists(path))
            return false;

        if (Hash(File.ReadAllBytes(path)) != hash)
        {
            File.Delete(path);
            return false;
        }

        File.SetLastWriteTimeUtc(path, game.Clock.Provider.GetUtcNow().UtcDateTime);
        return true;
    }

    private async Task Keep(byte[] file, string path, string hash)
    {
        if (await Picture.DecodeAside(file).ConfigureAwait(false) == null || Hash(file) != hash)
            throw new FormatException($"The file for {hash} has other content, or is no picture. DataSize={file.Length}");

        Directory.CreateDirectory(folder);
        File.WriteAllBytes(path + NEW, file);
        File.Move(path + NEW, path, overwrite: true);
        File.SetLastWriteTimeUtc(path, game.Clock.Provider.GetUtcNow().UtcDateTime);
    }

    private static bool IsHash(string text) => text.Length == 2 * SHA256.HashSizeInBytes && text.All(char.IsAsciiHexDigitLower);

    private static string Hash(byte[] file) => Convert.ToHexStringLower(SHA256.HashData(file));

    private Task Aside(Action work)
    {
        Task working = Task.Run(work);
        game.HoldClockFor(working);
        return working;
    }
}
