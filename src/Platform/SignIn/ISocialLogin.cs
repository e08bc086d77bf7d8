namespace Kestrane.Platform;

/// <summary>Sign-in with the player's Facebook account. It keeps its token from one start to the next.</summary>
public interface ISocialLogin
{
    /// <summary>Whether the device has it at all. Without it, nothing of it is offered.</summary>
    bool IsSupported { get; }
    bool IsInitialized { get; }

    /// <summary>Completes when sign-ins are possible.</summary>
    Task Initialize();

    /// <summary>Reports that the game was opened.</summary>
    void ActivateApp();

    bool IsLoggedIn { get; }

    /// <summary>Missing while nobody is signed in. A secret: it never goes into logs or reports.</summary>
    string? AccessToken { get; }

    /// <summary>Shows the sign-in. False when the player cancelled it.</summary>
    Task<bool> LogIn(IReadOnlyList<string> permissions);

    /// <summary>The fields that the address asks for and the player has released. Missing when it failed.</summary>
    Task<IReadOnlyDictionary<string, object?>?> GetProfile(string address);
    void LogOut();
}
