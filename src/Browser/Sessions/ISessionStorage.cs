namespace Browser.Ng;

public interface ISession
{
    /// <summary>The id of the app to which it belongs.</summary>
    string PathKey { get; }
}

/// <summary>Keeps one session for each app. No call fails: what can't be read is missing.</summary>
public interface ISessionStorage<TSession> where TSession : class, ISession
{
    void Save(TSession session);
    Task SaveAsync(TSession session);
    TSession? TryLoad(string appId);
    Task<TSession?> TryLoadAsync(string appId);
    void Remove(string appId);
    Task RemoveAsync(string appId);
}
