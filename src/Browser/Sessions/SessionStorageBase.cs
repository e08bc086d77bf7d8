using System.Text;
using Jorn.Serialization;
using Vantry;

namespace Browser.Ng;

/// <summary>Stores a session file for each app, named after it. Derived classes read and write the files for their platform.</summary>
public abstract class SessionStorageBase<TSession> : ISessionStorage<TSession> where TSession : class, ISession
{
    private static readonly Logger Log = LogManager.Default.GetLogger("SessionStorageBase");
    private static readonly UTF8Encoding utf8 = new(encoderShouldEmitUTF8Identifier: false);

    private readonly string storagePath;
    private readonly IDtoFormatter formatter;

    protected SessionStorageBase(string storagePath, IDtoFormatter formatter)
    {
        this.storagePath = storagePath;
        this.formatter = formatter;
    }

    public void Save(TSession session)
    {
        try
        {
            // The session is serialised before the file is opened, so that a failure doesn't delete the stored one.
            byte[] content = utf8.GetBytes(formatter.Serialize(session));
            using Stream file = CreateFileStream(GetSessionPath(session.PathKey));
            file.Write(content);
        }
        catch (Exception failure)
        {
            Log.Error($"Session saving failed: {failure}");
        }
    }

    public async Task SaveAsync(TSession session)
    {
        try
        {
            byte[] content = utf8.GetBytes(formatter.Serialize(session));
            await using Stream file = CreateFileStream(GetSessionPath(session.PathKey));
            await file.WriteAsync(content);
        }
        catch (Exception failure)
        {
            Log.Error($"Session saving failed: {failure}");
        }
    }

    public TSession? TryLoad(string appId)
    {
        try
        {
            string path = GetSessionPath(appId);
            if (!SessionExists(path))
                return null;

            using StreamReader file = new(OpenFileStream(path));
            return formatter.Deserialize<TSession>(file.ReadToEnd());
        }
        catch (Exception failure)
        {
            Log.Error($"Session loading failed: {failure}");
            return null;
        }
    }

    public async Task<TSession?> TryLoadAsync(string appId)
    {
        try
        {
            string path = GetSessionPath(appId);
            if (!SessionExists(path))
                return null;

            using StreamReader file = new(OpenFileStream(path));
            return formatter.Deserialize<TSession>(await file.ReadToEndAsync());
        }
        catch (Exception failure)
        {
            Log.Error($"Session loading failed: {failure}");
            return null;
        }
    }

    public void Remove(string appId)
    {
        try
        {
            string path = GetSessionPath(appId);
            if (SessionExists(path))
                RemoveSession(path);
        }
        catch (Exception failure)
        {
            Log.Error($"Session removal failed: {failure}");
        }
    }

    public Task RemoveAsync(string appId)
    {
        Remove(appId);
        return Task.CompletedTask;
    }

    /// <summary>Opens a stream that replaces the whole file.</summary>
    protected abstract Stream CreateFileStream(string path);
    protected abstract Stream OpenFileStream(string path);
    protected abstract bool SessionExists(string path);
    protected abstract void RemoveSession(string path);

    /// <summary>
    /// Returns the path of the app's session. The id comes from outside, so it is checked that it is the name of a file in this folder.
    /// </summary>
    private string GetSessionPath(string appId)
    {
        ArgumentException.ThrowIfNullOrEmpty(appId);
        if (appId is "." or ".." || appId.AsSpan().ContainsAny('/', '\\', ':'))
            throw new ArgumentException("The id of an app can't be a path.", nameof(appId));

        return Path.Combine(storagePath, appId);
    }
}
