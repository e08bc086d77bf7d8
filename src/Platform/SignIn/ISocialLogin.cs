namespace Kestrane.Platform;

/// <summary>Sign-in with the player's Facebook account. It keeps its token from one start to the next.</summary>
public interface ISocialLogin
{
    /// <summary>Whether the device has this sign-in. Without it, the game doesn't offer it.</summary>
    bool IsSupported { get; }
    bool IsInitialized { get; }

    /// <summary>Completes when sign-ins are possible.</summary>
    Task Initialize();

    /// <summary>Reports that the game was opened.</summary>
    void ActivateApp();

    bool IsLoggedIn { get; }

    /// <summary>Null while the player isn't signed in. A secret: it must never appear in logs or reports.</summary>
    string? AccessToken { get; }

    /// <summary>Shows the sign-in. False when the player cancelled it.</summary>
    Task<bool> LogIn(IReadOnlyList<string> permissions);

    /// <summary>The fields that the address asks for and the player has released. Null when the request failed.</summary>
    Task<IReadOnlyDictionary<string, object?>?> GetProfile(string address);
    void LogOut();
}
