namespace Kestrane.Tolvik;

/// <summary>
/// Loads pictures that the server names, by web address or by the name of one of the game's own. Downloads are cached until the game ends.
/// </summary>
public sealed class Pictures
{
    /// <summary>The key of an entry's fallback: the name of one of the game's own pictures, for when the entry's own can't be loaded.</summary>
    public const string OR_ELSE = "or_else";

    /// <summary>A view waits no longer than this for its pictures, as their host may not answer.</summary>
    public const float PATIENCE_SECONDS = 3f;

    private static readonly ConditionalWeakTable<GameHost, Pictures> ofGames = [];

    private readonly GameHost game;
    private readonly WebRequests web;
    private readonly Dictionary<string, Task<Picture?>> downloads = [];

    /// <summary>Names and addresses that weren't found. Each is reported once.</summary>
    private readonly HashSet<string> missing = [];

    internal Pictures(GameHost game, WebRequests web)
    {
        this.game = game;
        this.web = web;
        game.App.OnQuit += web.Dispose;
    }

    /// <summary>Returns the game's instance, for views, which get no services passed in.</summary>
    public static Pictures Of(GameHost game) => ofGames.GetValue(game, newGame => new Pictures(newGame, new WebRequests(newGame)));

    /// <summary>The picture, or the default when there is no source or loading fails. Never throws.</summary>
    public async Task<Picture?> LoadSprite(string? source, Picture? defaultSprite = null)
    {
        if (string.IsNullOrEmpty(source))
            return defaultSprite;

        try
        {
            return (IsUrl(source) ? await LoadSpriteFromUrl(source) : await LoadByName(source)) ?? defaultSprite;
        }
        catch (Exception failure) when (failure is WebRequestException or ArgumentException or FormatException)
        {
            // The failure has been reported; the player sees the default picture.
            return defaultSprite;
        }
    }

    /// <summary>Like <see cref="LoadSprite(string, Picture)"/>, for the round frame of a portrait. Photos from the web are square.</summary>
    public async Task<Picture?> LoadFace(string? source, Picture? unknown = null)
    {
        Picture? face = await LoadSprite(source, unknown);
        return face != unknown && IsUrl(source!) ? face!.Round : face;
    }

    /// <summary>
    /// Looks for "image_address", the name of one of the game's own pictures, then for "image_url", then for <see cref="OR_ELSE"/>. Null if
    /// none can be loaded; never throws.
    /// </summary>
    public async Task<Picture?> LoadSprite(IReadOnlyDictionary<string, object?> imageData)
    {
        Picture? own = imageData.GetValueOrDefault("image_address") is string { Length: > 0 } name ? await LoadByName(name) : null;
        return own ?? await LoadSprite(imageData.GetValueOrDefault("image_url") as string)
            ?? (imageData.GetValueOrDefault(OR_ELSE) is string { Length: > 0 } other ? await LoadByName(other) : null);
    }

    /// <summary>Like <see cref="LoadSprite(IReadOnlyDictionary{string, object})"/>, but null if it takes too long for a view to wait.</summary>
    public Task<Picture?> LoadSoon(IReadOnlyDictionary<string, object?> imageData) => WaitFor(LoadSprite(imageData));

    public Task<Picture?> LoadSoon(string source) => WaitFor(LoadSprite(source));

    private async Task<Picture?> WaitFor(Task<Picture?> loading)
    {
        return loading.IsCompleted || await Task.WhenAny(loading, game.Clock.Delay(PATIENCE_SECONDS)) == loading ? await loading : null;
    }

    /// <summary>Calls for the same address share one download.</summary>
    public async Task<Picture?> LoadSpriteFromUrl(string url)
    {
        if (!downloads.TryGetValue(url, out Task<Picture?>? download))
            downloads.Add(url, download = Download(url));

        try
        {
            return await download;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // A missing picture stays missing; after any other failure, the next call tries again.
            if (failure is not WebRequestException { ResponseCode: 404 } && downloads.GetValueOrDefault(url) == download)
                downloads.Remove(url);

            throw;
        }
    }

    private async Task<Picture?> Download(string url)
    {
        try
        {
            byte[] file = await web.LoadFile(url);
            Task<Picture?> decoding = Picture.DecodeAside(file);
            game.HoldClockFor(decoding);
            return await decoding ?? throw new FormatException($"No picture. URL={url}, DataSize={file.Length}");
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Report(failure, url);
            throw;
        }
    }

    /// <summary>Returns at once, unless the picture has to be downloaded.</summary>
    private async Task<Picture?> LoadByName(string name)
    {
        if (game.Assets.HasPicture(name))
            return game.Assets.FindPicture(name);

        // A picture that was missing is looked for again, but not reported again.
        if (missing.Contains(name) && (game.Assets.FindElsewhere == null || await game.Assets.FindElsewhere(name) == null))
            return null;

        Picture? picture = await game.Assets.Load<Picture>(name);
        if (picture == null && missing.Add(name))
            QualityEvents.SendWhole("LoadAddressable_failed", new FileNotFoundException($"There is no picture called \"{name}\""), name);
        return picture;
    }

    private void Report(Exception failure, string url)
    {
        if (!missing.Add(url))
            return;

        if (failure is WebRequestException)
            QualityEvents.Send("LoadSpriteFromUrl_HttpRequestException", failure.GetBaseException(), url);
        if (failure is not WebRequestException { ResponseCode: 404 })
            QualityEvents.SendWhole("LoadSpriteFromUrl_failed", failure, url);
    }

    private static bool IsUrl(string source) =>
        source.StartsWith("http://", StringComparison.OrdinalIgnoreCase) ||
        source.StartsWith("https://", StringComparison.OrdinalIgnoreCase);
}
