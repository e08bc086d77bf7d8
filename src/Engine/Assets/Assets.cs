namespace Kestrane.Engine;

/// <summary>
/// Everything that is loaded by name: pictures, sounds, layouts, settings. Classes are named by an <see cref="AssetAttribute"/>, files by their place
/// in their kind's folder in "assets", beside the game.
/// </summary>
public sealed class Assets
{
    private readonly GameHost host;
    private readonly List<(AssetAttribute Asset, Type Class)> classes = [];
    private readonly Dictionary<Type, object?> shared = [];
    private readonly Dictionary<string, object?> members = [];
    private readonly Dictionary<IPrepared, Task> preparations = [];
    private readonly AssetFiles[] kinds;

    internal Assets(GameHost host, Assembly game)
    {
        this.host = host;
        Folder = FindFolder(game);
        AddClasses(game);
        kinds =
        [
            new AssetFiles<Picture>(host, Folder, ["pictures", "drawings"], Picture.Open),
            new AssetFiles<Sound>(host, Folder, ["sounds"], Sound.Read),
        ];
    }

    /// <summary>Adds the assets of another assembly, for tools with views of their own.</summary>
    public void AddClasses(Assembly assembly)
    {
        foreach (Type type in AssetClasses.Find(assembly))
            classes.Add((type.GetCustomAttribute<AssetAttribute>()!, type));
    }

    /// <summary>The names of all asset classes of that type.</summary>
    public IEnumerable<string> NamesOf<T>() where T : class =>
        classes.Where(known => known.Class.IsAssignableTo(typeof(T))).Select(known => known.Asset.Name);

    /// <summary>
    /// Called for pictures that didn't come with the game: returns the path of a file that is here now, or null.
    /// </summary>
    public Func<string, Task<string?>>? FindElsewhere { get; set; }

    /// <summary>The folder of the files that came with that game.</summary>
    internal static string FindFolder(Assembly game) =>
        Path.Combine(Path.GetDirectoryName(game.Location) is { Length: > 0 } folder ? folder : AppContext.BaseDirectory, "assets");

    public bool HasPicture(string name) => GetFiles<Picture>()!.Has(name);

    /// <summary>The folder of the files that came with the game.</summary>
    internal string Folder { get; }

    /// <summary>Never fails: a missing asset, or one of another kind, is logged and answered with null at once.</summary>
    public Asset<T> Load<T>(string name) where T : class
    {
        if (FindShared<T>(name) is { } instance)
            return new Asset<T>(WhenPrepared(instance), null);

        if (GetFiles<T>()?.Load(name) is { } asset)
            return asset;

        if (FindElsewhere != null && typeof(T) == typeof(Picture))
            return new Asset<T>(LoadFromElsewhere<T>(name), null);

        ReportMissing<T>(name);
        return new Asset<T>(Task.FromResult<T?>(null), null);
    }

    /// <summary>Loads at once and for good, for the fields that a layout fills. A missing picture is logged, and an empty one is returned.</summary>
    public Picture GetPicture(string name) => Find<Picture>(name) ?? new Picture();
    public Sound GetSound(string name) => Find<Sound>(name) ?? new Sound();

    /// <summary><see cref="GetPicture"/> for callers with a fallback: a missing picture is logged, and null is returned.</summary>
    public Picture? FindPicture(string name) => Find<Picture>(name);

    public IReadOnlyList<string> NamesWithLabel(string label) =>
    [
        .. classes.Where(known => known.Asset.Label == label).Select(known => known.Asset.Name),
        .. kinds.SelectMany(kind => kind.NamesIn(label)),
    ];

    /// <summary>The shared instance of the class with that name. Null if there is none, or if it is of another type.</summary>
    internal T? FindShared<T>(string name) where T : class
    {
        foreach ((AssetAttribute asset, Type type) in classes)
        {
            if (asset.Name == name && type.IsAssignableTo(typeof(T)))
                return GetShared(type) as T;
            if (name.StartsWith(asset.Name, StringComparison.Ordinal) && type.IsAssignableTo(typeof(IAssetSet<T>)))
                return GetMember<T>(type, name, asset.Name.Length);
        }

        return null;
    }

    /// <summary>Completes when the class of that name is prepared, see <see cref="IPrepared"/>. For most that is at once.</summary>
    internal Task Prepare<T>(string name) where T : class => WhenPrepared(FindShared<T>(name));

    private async Task<T?> LoadFromElsewhere<T>(string name) where T : class
    {
        if (await FindElsewhere!(name) is { } path)
            GetFiles<T>()!.Add(name, path);
        return Find<T>(name);
    }

    private async Task<T?> WhenPrepared<T>(T? asset) where T : class
    {
        if (asset is not IPrepared slow)
            return asset;

        if (!preparations.TryGetValue(slow, out Task? preparation))
        {
            preparations.Add(slow, preparation = Task.Run(slow.Prepare));
            host.HoldClockFor(preparation);
        }
        await preparation;
        return asset;
    }

    private object? GetShared(Type type)
    {
        if (!shared.TryGetValue(type, out object? instance))
            shared.Add(type, instance = Make(type));
        return instance;
    }

    private T? GetMember<T>(Type set, string name, int start) where T : class
    {
        if (!members.TryGetValue(name, out object? member))
            members.Add(name, member = (GetShared(set) as IAssetSet<T>)?.Make(name[start..]));
        return member as T;
    }

    private object? Make(Type type)
    {
        try
        {
            return Activator.CreateInstance(type, nonPublic: true);
        }
        catch (Exception error)
        {
            host.Report($"{type.Name} can't be made", error);
            return null;
        }
    }

    private T? Find<T>(string name) where T : class
    {
        T? asset = null;
        if (GetFiles<T>()?.TryGet(name, out asset) != true)
            ReportMissing<T>(name);

        return asset;
    }

    private void ReportMissing<T>(string name)
    {
        string kind = typeof(T) is { GenericTypeArguments: [Type view] } ? $"layout of a {view.Name}" : typeof(T).Name;
        host.Report($"There is no {kind} called \"{name}\"");
    }

    private AssetFiles<T>? GetFiles<T>() where T : class => kinds.OfType<AssetFiles<T>>().FirstOrDefault();
}
