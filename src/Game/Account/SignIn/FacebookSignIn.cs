using System.Globalization;
using Kestrane.Platform;

namespace Kestrane.Tolvik;

/// <summary>Gets the player's Facebook token and profile, and remembers when they last signed in themselves.</summary>
public sealed class FacebookSignIn(ISocialLogin socialLogin, GameHost host)
{
    private const string LAST_FACEBOOK_LOGIN_DATE_KEY = "LastLoginDate";
    private const string DATE_FORMAT = "yyyy-MM-dd";
    private const string PROFILE_ADDRESS = "/me?fields=first_name,last_name,email";
    private const float START_SECONDS = 10f;

    private static readonly string[] permissions = ["public_profile", "gaming_user_picture", "email", "user_friends"];

    public bool IsSupported => socialLogin.IsSupported;
    public bool IsInitialized => socialLogin.IsInitialized;
    public bool IsLoggedIn => socialLogin.IsLoggedIn;
    public string? AccessToken => socialLogin.AccessToken;

    /// <summary>The day of the last sign-in, "yyyy-MM-dd" in local time. Empty for never.</summary>
    public string LastLoginDate
    {
        get => host.Preferences.GetText(LAST_FACEBOOK_LOGIN_DATE_KEY);
        set
        {
            if (value == "")
                host.Preferences.Delete(LAST_FACEBOOK_LOGIN_DATE_KEY);
            else
                host.Preferences.SetText(LAST_FACEBOOK_LOGIN_DATE_KEY, value);
            host.Preferences.Save();
        }
    }

    /// <summary>Whole days since the last sign-in; null for never.</summary>
    public int? DaysSinceLastLogin => DateOnly.TryParseExact(LastLoginDate, DATE_FORMAT, out DateOnly day)
        ? Today.DayNumber - day.DayNumber
        : null;

    private DateOnly Today => DateOnly.FromDateTime(host.Clock.Provider.GetLocalNow().DateTime);

    /// <summary>Throws on a failure or a timeout: the start of the game must not hang on Facebook.</summary>
    public Task Initialize() => socialLogin.Initialize().WaitAsync(TimeSpan.FromSeconds(START_SECONDS), host.Clock.Provider);

    public void ActivateApp() => socialLogin.ActivateApp();
    public void LogOut() => socialLogin.LogOut();

    /// <summary>Shows the sign-in. Null when the player cancels it, or when their profile can't be read.</summary>
    public async Task<FBUserDetails?> LogIn()
    {
        if (socialLogin.IsInitialized)
            socialLogin.ActivateApp();
        else
            await InitializeLate();

        if (!await socialLogin.LogIn(permissions) || socialLogin.AccessToken == null)
        {
            host.Note("User cancelled login");
            return null;
        }

        LastLoginDate = Today.ToString(DATE_FORMAT, CultureInfo.InvariantCulture);

        return await socialLogin.GetProfile(PROFILE_ADDRESS) is { } profile
            ? new FBUserDetails(Text("first_name"), Text("last_name"), Text("email"))
            : null;

        string? Text(string field) => profile.GetValueOrDefault(field) as string;
    }

    /// <summary>Tries again after a failure at the start, now that the player wants to sign in.</summary>
    private async Task InitializeLate()
    {
        try
        {
            await Initialize();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Send("quality", "failed_facebook_init",
                ("error", failure.ToString()), ("error_message", failure.ToString()), ("socket_state", "False"));
            throw;
        }
    }
}
