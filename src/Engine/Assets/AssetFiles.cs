namespace Kestrane.Engine;

/// <summary>The files of one kind of asset: where they are and which of them are in use.</summary>
internal abstract class AssetFiles
{
    public abstract IEnumerable<string> NamesIn(string label);
}

internal sealed class AssetFiles<T> : AssetFiles where T : class
{
    private readonly GameHost host;
    private readonly Func<string, T?> read;

    // Some file systems ignore case, so asset names do too.
    private readonly Dictionary<string, string> files = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, Entry> inUse = new(StringComparer.OrdinalIgnoreCase);

    /// <param name="read">
    /// Reads a file, on any thread, or returns null if it isn't of that kind. The result is disposed when its last reference is released.
    /// </param>
    public AssetFiles(GameHost host, string root, string[] folders, Func<string, T?> read)
    {
        this.host = host;
        this.read = read;

        // Names may come from outside, so only files that are listed here are ever opened.
        foreach (string folder in folders.Select(folder => Path.Combine(root, folder)).Where(Directory.Exists))
        {
            foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
                files.TryAdd(Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/'), file);
        }
    }

    /// <summary>Adds a file that came after the start, such as a download.</summary>
    public void Add(string name, string path) => files.TryAdd(name, path);

    public bool Has(string name) => files.ContainsKey(name);

    /// <summary>The files in the folder of that name.</summary>
    public override IEnumerable<string> NamesIn(string label) =>
        files.Keys.Where(name => name.StartsWith($"{label}/", StringComparison.Ordinal)).Order(StringComparer.Ordinal);

    /// <summary>Null if there is no such file.</summary>
    public Asset<T>? Load(string name)
    {
        if (!files.TryGetValue(name, out string? file))
            return null;

        if (!inUse.TryGetValue(name, out Entry? entry))
            inUse.Add(name, entry = new Entry());

        entry.Loans++;
        entry.Result ??= ReadAside(entry, file);
        return new Asset<T>(entry.Result, () => Return(name, entry));
    }

    /// <summary>Loads at once and keeps the asset for good. False if there is no such file; null if it can't be read.</summary>
    public bool TryGet(string name, out T? asset)
    {
        asset = null;
        if (!files.TryGetValue(name, out string? file))
            return false;

        if (!inUse.TryGetValue(name, out Entry? entry))
            inUse.Add(name, entry = new Entry());

        // A file that couldn't be read isn't tried again while it is in use.
        if (entry.Value == null && entry.Result is not { IsCompleted: true })
        {
            entry.Value = Read(file);
            entry.Result ??= Task.FromResult(entry.Value);
        }

        entry.Loans++;
        asset = entry.Value;
        return true;
    }

    private async Task<T?> ReadAside(Entry entry, string file)
    {
        Task<T?> reading = Task.Run(() => Read(file));
        host.HoldClockFor(reading);
        T? value = await reading;

        // Meanwhile TryGet may have loaded the asset, or its last reference was released.
        if (entry.Value == null && entry.Loans > 0)
            entry.Value = value;
        else
            (value as IDisposable)?.Dispose();

        return entry.Value;
    }

    private T? Read(string file)
    {
        try
        {
            if (read(file) is { } asset)
                return asset;

            host.Report($"{file} is damaged, or no {typeof(T).Name} at all");
        }
        catch (Exception error)
        {
            host.Report($"{file} can't be read", error);
        }

        return null;
    }

    private void Return(string name, Entry entry)
    {
        if (--entry.Loans > 0)
            return;

        inUse.Remove(name);
        (entry.Value as IDisposable)?.Dispose();
        entry.Value = null;
    }

    private sealed class Entry
    {
        public int Loans;
        public T? Value;
        public Task<T?>? Result;
    }
}
