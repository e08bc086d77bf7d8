namespace Kestrane.Tolvik;

/// <summary>The player's ids, here and at the sign-ins that are linked to the account.</summary>
public sealed partial class Player
{
    private const string APPLE_USER_ID = "playerID";
    private const string APPLE_IDENTITY_TOKEN = "idToken";

    /// <summary>The player's id on the hosted account. Like the session ticket, it exists only after a login.</summary>
    public string GetPlayFabId() => userAccountInfo["PlayFabId"];
    public string GetPlayFabSessionTicket() => userAccountInfo["PlayFabSessionTicket"];

    /// <summary>The player's id on the game server; null before the login.</summary>
    public string? GetNakamaId() => nakamaPlayerProfile?.User.Id;

    public bool HasFacebookId() => !string.IsNullOrEmpty(nakamaPlayerProfile?.User.FacebookId);
    public bool HasAppleId() => GetAppleID() != "";
    public bool IsLogOutAvailable() => HasFacebookId() || facebook.IsLoggedIn || HasAppleId();

    /// <summary>Empty when the player hasn't signed in with Apple on this device. So is the token.</summary>
    public string GetAppleID() => host.Preferences.GetText(APPLE_USER_ID);

    public string GetAppleIdentityToken()
    {
        MoveOldIdentityToken();
        return protectedStore.Read(APPLE_IDENTITY_TOKEN);
    }

    public void SetAppleIDAndIdentityToken(string appleID, string identityToken)
    {
        host.Preferences.SetText(APPLE_USER_ID, appleID);
        // A token that an earlier version has left in the preferences would be taken for the newer one.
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

    /// <summary>The login's session variables may contain a newer token.</summary>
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

    /// <summary>Earlier versions kept the token in the preferences, which aren't protected. Moves it to the protected store.</summary>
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
