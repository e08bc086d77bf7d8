namespace Browser.Ng;

public interface ISession
{
    /// <summary>The id of the app to which the session belongs.</summary>
    string PathKey { get; }
}

/// <summary>Stores one session for each app. No method throws: a session that can't be read counts as missing.</summary>
public interface ISessionStorage<TSession> where TSession : class, ISession
{
    void Save(TSession session);
    Task SaveAsync(TSession session);
    TSession? TryLoad(string appId);
    Task<TSession?> TryLoadAsync(string appId);
    void Remove(string appId);
    Task RemoveAsync(string appId);
}
