namespace Kestrane.Platform;

/// <summary>Signs players in with their Facebook account. The token is stored across restarts.</summary>
public interface ISocialLogin
{
    /// <summary>Whether the device supports this sign-in. If not, the game doesn't offer it.</summary>
    bool IsSupported { get; }
    bool IsInitialized { get; }

    /// <summary>Completes when sign-ins are possible.</summary>
    Task Initialize();

    /// <summary>Reports to the service that the game was opened.</summary>
    void ActivateApp();

    bool IsLoggedIn { get; }

    /// <summary>The player's token; null if they aren't signed in. It is a secret, and must never appear in logs or reports.</summary>
    string? AccessToken { get; }

    /// <summary>Shows the sign-in. Returns false if the player cancelled it.</summary>
    Task<bool> LogIn(IReadOnlyList<string> permissions);

    /// <summary>Returns the requested fields of the profile that the player has released; null if the request failed.</summary>
    Task<IReadOnlyDictionary<string, object?>?> GetProfile(string address);
    void LogOut();
}
