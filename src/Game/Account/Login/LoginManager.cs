using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Leads from the start of the game to a logged-in player: consent, privacy policy, login, and the checks after it. Completes when the player has
/// passed the last check.
/// </summary>
public sealed class LoginManager : Component
{
    public enum LoginProvider
    {
        Facebook,
        Apple,
        Guest
    }

    /// <summary>
    /// Set after somebody has signed out. The device has no island then, and whoever has an account signs in before one begins.
    /// </summary>
    private const string ASKS_FIRST = "AsksForAccountFirst";

    [SceneData] internal LoginPanel login = null!;
    [SceneData] internal Animator loaderLine = null!;
    [SceneData] internal Popups popups = null!;
    [SceneData] internal GreetingMessageHandler greetingMessageHandler = null!;
    [SceneData] internal RedirectButton supportRedirectButton = null!;
    [SceneData] internal Label? nakamaUserIdField;
    [SceneData] internal string privacyPolicyText = "", updatedPrivacyPolicyText = "";

    /// <summary>A login is complete. The Facebook button raises this twice: for the connection, and for the choice.</summary>
    public readonly SceneEvent<LoginProvider> OnPlayerLogin = new();

    public readonly SceneEvent OnAppLaunch = new(), OnUserCreated = new(), OnLinkedFacebook = new(), OnLinkedApple = new();
    public readonly SceneEvent OnCheckForFacebook = new(), OnFacebookInit = new(), OnFacebookInitialized = new(), OnFacebookActivated = new();
    public readonly SceneEvent OnFacebookAccessTokenDetected = new(), OnFacebookAccessTokenNotDetected = new();
    public readonly SceneEvent OnLoggingInToFacebook = new(), OnFacebookLoginSucceeded = new(), OnFacebookLoginFailed = new();
    public readonly SceneEvent OnCheckForApple = new(), OnAppleUserIdDetected = new(), OnAppleUserIdNotDetected = new();
    public readonly SceneEvent OnHasAppleUserIdAfterFacebookClicked = new();
    public readonly SceneEvent OnLogingInToApple = new(), OnSignInToApple = new(), OnAppleAuthorized = new(), OnAppleNotAuthorized = new();
    public readonly SceneEvent OnGuestButtonClicked = new(), OnFacebookButtonClicked = new();
    public readonly SceneEvent OnAppleButtonClicked = new(), OnPlayButtonClicked = new();
    public readonly SceneEvent OnVersionUpdatePopupOpened = new();

    /// <summary>Raised with the buttons that the login panel shows.</summary>
    public readonly SceneEvent<string> OnRenderLogin = new();

    /// <summary>Raised with the player's answer.</summary>
    public readonly SceneEvent<string> OnVersionUpdatePopupClosed = new();

    /// <summary>Raised with the error message.</summary>
    public readonly SceneEvent<string> OnFailedSignInToApple = new(), OnFailedLoginToApple = new();
    public readonly SceneEvent<string> OnFacebookLoginException = new(), OnFacebookInitFailed = new();

    private Client client = null!;
    private Player player = null!;
    private FacebookSignIn facebook = null!;
    private PlatformServices platform = null!;
    private LoginReports reports = null!;
    private LoginGreeting greeting = null!;
    private AppleLogin appleLogin = null!;
    private LoginChoice? choice;
    private FacebookLogin? facebookLogin;
    private string installation = "";

    /// <summary>The player whose invitations were read last.</summary>
    private string invitationsOf = "";

    /// <summary>Whether Facebook is offered anywhere in the game.</summary>
    public bool isFacebookAvailable => facebookLogin?.IsAvailable ?? true;
    public Popups GetPopups => popups;

    /// <summary>The player is signed in with an account of this game, whose passphrase can be changed here.</summary>
    public bool HasOwnAccount => platform.SocialLogin is AccountSignIn { IsLoggedIn: true };

    /// <param name="id">Identifies this installation.</param>
    /// <param name="isProduction">False on test servers, where the player's id is shown.</param>
    /// <param name="startTracking">Starts the attribution services, once the player was asked for consent.</param>
    public async Task Login(
        Client client, Player player, string id, FacebookSignIn facebook, PlatformServices platform, IInviteManager inviteManager,
        ConsentsManager consentsManager, SelfExclusionService selfExclusionService, INotificationManager notificationManager,
        bool checkForNewVersion, bool isProduction, Action? startTracking = null)
    {
        (this.client, this.player, this.facebook, this.platform, installation) = (client, player, facebook, platform, id);
        reports = new LoginReports(player);
        facebookLogin = new FacebookLogin(this, reports, client, player, facebook);
        appleLogin = new AppleLogin(this, reports, client, player, platform.AppleSignIn);
        choice = new LoginChoice(this, reports, facebookLogin, appleLogin, player, platform.AppleSignIn.IsSupported);
        var gates = new LoginGates(this, reports, choice, client, player);
        var update = new UpdateOffer(this, reports, client, platform);
        if (platform.SocialLogin is AccountSignIn account)
            account.Window = new AccountWindow(() => facebookLogin.GamePopups ?? popups, BeginIsland, Host);

        OnAppLaunch.Raise();
        await consentsManager.CollectConsent();
        startTracking?.Invoke();
        Task privacyPolicy = gates.PrivacyPolicyCheck();
        await facebookLogin.Start();
        OnCheckForFacebook.Raise();

        if (facebook.AccessToken != null && await facebookLogin.LogInAgain())
        {
            loaderLine.Show();
            DisplayUserId(!isProduction);
            await CheckExclusion();
            await ReadInvitations(inviteManager);
            await privacyPolicy;
            if (checkForNewVersion)
                await update.CheckForNewVersion();
        }
        else
        {
            await LoginDevice();
            await ReadInvitations(inviteManager);
            await facebookLogin.CheckAvailability();
            if (!choice.Made.IsCompleted)
                await choice.Offer(inviteManager);
            await privacyPolicy;
            if (checkForNewVersion)
                await update.CheckForNewVersion();
            await choice.Made;
            DisplayUserId(!isProduction);
            await CheckExclusion();
        }

        await gates.CheckForAgeGate(CheckExclusion);

        // On the panel, the player may have signed in to another island than the device's.
        if (player.GetPlayFabId() != invitationsOf)
            await ReadInvitations(inviteManager);

        Task CheckExclusion() => gates.CheckSelfExclusion(selfExclusionService, notificationManager);
    }

    /// <summary>Provides the board's popups, in which questions are asked from now on.</summary>
    public void OnSceneLoaded(Popups popupsOfGame) => facebookLogin!.GamePopups = popupsOfGame;

    /// <summary>Connects the player's Facebook account: see <see cref="FacebookLogin.Connect"/>.</summary>
    public Task<FacebookConnection> LoginToFacebook(bool refreshToken, bool confirmAccountSwitch) =>
        facebookLogin!.Connect(refreshToken, confirmAccountSwitch);

    public Task ChangePassphrase() =>
        platform.SocialLogin is AccountSignIn account ? account.ChangePassphrase(() => client.SessionTokens) : Task.CompletedTask;

    /// <summary>Shows the reward for connecting Facebook on its button.</summary>
    public Task RenderFacebookRewardTooltip(IReadOnlyList<Dictionary<string, object?>> images) =>
        (choice?.Panel ?? login).RenderFacebookTooltip(images);

    /// <summary>Shows greetings while the game loads. If they can't be read, the game starts without them.</summary>
    public void DisplayGreeting(TitleData titleData) => greeting.Display(titleData);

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
        ForgetPlayer();
        Host.Preferences.SetInt(ASKS_FIRST, 1);
        Host.Preferences.Save();
    }

    /// <summary>Leaves nothing of the player in the game's settings, only what belongs to the device.</summary>
    public void ForgetPlayer()
    {
        LogOut();
        Host.Preferences.KeepOnly(
        [
            DeviceInfoProvider.IDENTIFIER_KEY, SoundManager.MUSIC, SoundManager.FX, SoundManager.VOLUME,
            GameVibration.VIBRATION_PREF_KEY, FullScreen.PREF_KEY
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
        greeting = new LoginGreeting(this);
        greetingMessageHandler.greetingMessage.Text = "";
    }

    public override void Update(float deltaTime) => platform?.AppleSignIn.Update();

    /// <summary>Opens a web page. A relative address is one of the server.</summary>
    internal void OpenPage(string address) => platform.Links.ShowPage(new Uri(client.Address, address), popups).Forget("Showing a page");

    /// <summary>Blocks the login for good: only a restart of the game leads on from here.</summary>
    internal Task Never() => Task.Delay(Timeout.InfiniteTimeSpan, Clock.Provider, UntilDestroyed);

    private Task ReadInvitations(IInviteManager inviteManager)
    {
        invitationsOf = player.GetPlayFabId();
        return inviteManager.Init();
    }

    /// <summary>
    /// Logs in with Apple if the player has signed in before, otherwise with this installation's account. Asks only after a sign-out, and while
    /// the server takes no new players.
    /// </summary>
    private async Task LoginDevice()
    {
        OnFacebookAccessTokenNotDetected.Raise();
        OnCheckForApple.Raise();
        loaderLine.Hide();

        string appleID = player.GetAppleID();
        if (appleID != "")
        {
            OnAppleUserIdDetected.Raise();
            if (await appleLogin.LogIn(appleID))
                return;
        }

        OnAppleUserIdNotDetected.Raise();
        for (bool asksFirst = Host.Preferences.GetInt(ASKS_FIRST) == 1; player.GetNakamaId() == null; asksFirst = true)
        {
            if (asksFirst)
                await AskForAccount();

            try
            {
                await BeginIsland();
            }
            catch (TolvikException crowd) when (crowd.error == TolvikErrorCode.Crowded)
            {
                await popups.OpenAndBlockUntilDeactivated(CrowdedLayout.ID);
            }
        }
    }

    private async Task AskForAccount()
    {
        await facebookLogin!.CheckAvailability();
        if (facebookLogin.IsAvailable)
            await choice!.AskBeforeLogin();
    }

    /// <summary>Logs in with this installation's account, unless the player is logged in. The first time, an island begins with it.</summary>
    internal async Task BeginIsland()
    {
        if (player.GetNakamaId() != null)
            return;

        bool isNew = await ProgressRescue.Run(() => player.AnonymousLogin(installation), popups);
        Host.Preferences.Delete(ASKS_FIRST);
        Host.Preferences.Save();
        reports.Send(isNew ? LoginReports.EVENT_USER_CREATED : LoginReports.EVENT_ANON_LOGIN);
        if (isNew)
            OnUserCreated.Raise();
    }
}
