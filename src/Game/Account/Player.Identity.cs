namespace Kestrane.Tolvik;

/// <summary>Who the player is, here and at the sign-ins they have linked.</summary>
public sealed partial class Player
{
    private const string APPLE_USER_ID = "playerID";
    private const string APPLE_IDENTITY_TOKEN = "idToken";

    /// <summary>The player's id on the hosted account. There is one only after a login; the same holds for the ticket.</summary>
    public string GetPlayFabId() => userAccountInfo["PlayFabId"];
    public string GetPlayFabSessionTicket() => userAccountInfo["PlayFabSessionTicket"];

    /// <summary>The player's id on the game server, missing before the login.</summary>
    public string? GetNakamaId() => nakamaPlayerProfile?.User.Id;

    public bool HasFacebookId() => !string.IsNullOrEmpty(nakamaPlayerProfile?.User.FacebookId);
    public bool HasAppleId() => GetAppleID() != "";
    public bool IsLogOutAvailable() => HasFacebookId() || facebook.IsLoggedIn || HasAppleId();

    /// <summary>Both are empty when nobody has signed in with Apple here.</summary>
    public string GetAppleID() => host.Preferences.GetText(APPLE_USER_ID);

    public string GetAppleIdentityToken()
    {
        MoveOldIdentityToken();
        return protectedStore.Read(APPLE_IDENTITY_TOKEN);
    }

    public void SetAppleIDAndIdentityToken(string appleID, string identityToken)
    {
        host.Preferences.SetText(APPLE_USER_ID, appleID);
        // One from an earlier version would be taken for the newer of the two.
        host.Preferences.Delete(APPLE_IDENTITY_TOKEN);
        host.Preferences.Save();
        protectedStore.Write(APPLE_IDENTITY_TOKEN, identityToken);
    }

    public void SetAppleIdentityToken(string identityToken)
    {
        string stored = GetAppleIdentityToken();
        if (stored == "" || stored != identityToken)
            protectedStore.Write(APPLE_IDENTITY_TOKEN, identityToken);
    }

    /// <summary>The game server may hand back a newer token with the login.</summary>
    public void SetAppleIdentityToken(IDictionary<string, string> sessionVars)
    {
        if (sessionVars.TryGetValue("apple_identity_token", out string? identityToken))
            SetAppleIdentityToken(identityToken);
    }

    public void ClearAppleLoginKeys()
    {
        protectedStore.Delete(APPLE_IDENTITY_TOKEN);
        host.Preferences.Delete(APPLE_IDENTITY_TOKEN);
        host.Preferences.Delete(APPLE_USER_ID);
        host.Preferences.Save();
    }

    /// <summary>Earlier versions kept the token among the preferences, where anyone can read it.</summary>
    private void MoveOldIdentityToken()
    {
        string old = host.Preferences.GetText(APPLE_IDENTITY_TOKEN);
        if (old == "")
            return;

        protectedStore.Write(APPLE_IDENTITY_TOKEN, old);
        host.Preferences.Delete(APPLE_IDENTITY_TOKEN);
        host.Preferences.Save();
    }
}
