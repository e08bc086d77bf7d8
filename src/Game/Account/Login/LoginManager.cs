using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Leads from the start of the game to a logged-in player: consent, privacy policy, login, and the checks after it. Completes when the player has
/// passed the last check.
/// </summary>
public sealed partial class LoginManager : Component
{
    [SceneData] internal LoginPanel login = null!;
    [SceneData] internal Animator loaderLine = null!;
    [SceneData] internal Popups popups = null!;
    [SceneData] internal GreetingMessageHandler greetingMessageHandler = null!;
    [SceneData] internal RedirectButton supportRedirectButton = null!;
    [SceneData] internal Label? nakamaUserIdField;
    [SceneData] internal string privacyPolicyText = "", updatedPrivacyPolicyText = "";

    private Client client = null!;
    private Player player = null!;
    private FacebookSignIn facebook = null!;
    private PlatformServices platform = null!;
    private LoginPanel activeLoginPanel = null!;
    private TaskCompletionSource choice = new();

    /// <summary>The player whose friends and invitations were read last.</summary>
    private string friendsOf = "";

    /// <summary>Whether Facebook is offered anywhere in the game.</summary>
    public bool isFacebookAvailable { get; private set; } = true;
    public Popups GetPopups => popups;

    /// <param name="id">Identifies this installation.</param>
    /// <param name="isProduction">False on test servers, where the player's id is shown.</param>
    /// <param name="startTracking">Starts the attribution services, once the player was asked for consent.</param>
    public async Task Login(
        Client client, Player player, string id, FacebookSignIn facebook, PlatformServices platform, IInviteManager inviteManager,
        ConsentsManager consentsManager, SelfExclusionService selfExclusionService, INotificationManager notificationManager,
        bool checkForNewVersion, bool isProduction, Action? startTracking = null)
    {
        (this.client, this.player, this.facebook, this.platform) = (client, player, facebook, platform);
        activeLoginPanel = login;
        choice = new TaskCompletionSource();
        if (platform.SocialLogin is AccountSignIn account)
            account.Window = new AccountWindow(() => gamePopups ?? popups, Host);

        OnAppLaunch?.Invoke();
        await consentsManager.CollectConsent();
        startTracking?.Invoke();
        Task privacyPolicy = PrivacyPolicyCheck();
        if (facebook.IsInitialized || await FacebookInit())
            FacebookActivate();
        OnCheckForFacebook?.Invoke();

        if (facebook.AccessToken != null && await ReLoginWithFacebook())
        {
            loaderLine.Show();
            DisplayUserId(!isProduction);
            await CheckExclusion();
            await ReadFriends(inviteManager);
            await privacyPolicy;
            await CheckForNewVersion(checkForNewVersion);
        }
        else
        {
            await LoginDevice(id);
            await ReadFriends(inviteManager);
            await CheckFacebookAvailability();
            await RenderLogin(inviteManager);
            await privacyPolicy;
            await CheckForNewVersion(checkForNewVersion);
            await choice.Task;
            DisplayUserId(!isProduction);
            await CheckExclusion();
        }

        await CheckForAgeGate(CheckExclusion);

        // On the panel, the player may have signed in to another island than the device's.
        if (player.GetPlayFabId() != friendsOf)
            await ReadFriends(inviteManager);

        Task CheckExclusion() => CheckSelfExclusion(selfExclusionService, notificationManager);
    }

    public void DisplayUserId(bool shouldShowId)
    {
        if (!shouldShowId || !nakamaUserIdField.Exists())
            return;

        nakamaUserIdField.Text = "UID: " + player.GetNakamaId();
        nakamaUserIdField.Show();
    }

    /// <summary>
    /// Leaves the device to the next person, who begins anew. Only for players who have confirmed it: afterwards they need their passphrase.
    /// </summary>
    public async Task SignOut()
    {
        await player.LeaveDevice();
        LogOut();
        Host.Preferences.KeepOnly(
        [
            DeviceInfoProvider.IDENTIFIER_KEY, SoundManager.MUSIC, SoundManager.FX, SoundManager.VOLUME, GameVibration.VIBRATION_PREF_KEY, FullScreen.PREF_KEY
        ]);
        Host.Preferences.Save();
    }

    /// <summary>Signs the player out of Facebook and Apple, so that the next start uses this installation's account.</summary>
    public void LogOut()
    {
        if (facebook.IsInitialized)
            facebook.LogOut();
        player.ClearAppleLoginKeys();
        facebook.LastLoginDate = "";
    }

    public override void Created()
    {
        base.Created();
        supportRedirectButton.OnRedirect.Add(OpenPage);
    }

    public override void Enabled()
    {
        base.Enabled();
        timeOfDay = Clock.Provider.GetLocalNow();
        greetingMessageHandler.greetingMessage.Text = "";
    }

    public override void Update(float deltaTime) => platform?.AppleSignIn.Update();

    private async Task ReadFriends(IInviteManager inviteManager)
    {
        friendsOf = player.GetPlayFabId();
        await player.GetFriendsInfo();
        await inviteManager.Init();
    }

    /// <summary>Logs in without asking: with Apple if the player has signed in before, otherwise with this installation's account.</summary>
    private async Task LoginDevice(string id)
    {
        OnFacebookAccessTokenNotDetected?.Invoke();
        OnCheckForApple?.Invoke();
        loaderLine.Hide();

        string appleID = player.GetAppleID();
        if (appleID != "")
        {
            OnAppleUserIdDetected?.Invoke();
            if (await LoginToApple(appleID))
                return;
        }

        OnAppleUserIdNotDetected?.Invoke();
        bool isNew = await ProgressRescue.Run(() => player.AnonymousLogin(id), popups);
        SendEvent(isNew ? EVENT_USER_CREATED : EVENT_ANON_LOGIN);
        if (isNew)
            OnUserCreated?.Invoke();
    }
}
