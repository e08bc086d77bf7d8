using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Fills the main menu and the settings, and handles their buttons or raises events for them.</summary>
public sealed partial class MainMenuManager : INavigationHandler
{
    private const string LOADING_POPUP_ID = "loading";
    private const string QUIT_POPUP_ID = "gameQuitPopup";

    private readonly Client client;
    private readonly Player player;
    private readonly LoginManager loginManager;
    private readonly SoundManager soundManager;
    private readonly GameVibration vibration;
    private readonly ConsentsManager consentsManager;
    private readonly LiteModeManager liteModeManager;
    private readonly INotificationManager notifications;
    private readonly ILinks links;
    private readonly IslandsInfo islands;
    private readonly Characters characters;
    private readonly TitleData titleData;
    private readonly GameHost host;

    private readonly HashSet<NotificationItem> enabledNotificationItems = [];

    private Router router = null!;

    public MainMenuManager(
        Client client, Player player, LoginManager loginManager, SoundManager soundManager, GameVibration vibration,
        ConsentsManager consentsManager, LiteModeManager liteModeManager, INotificationManager notifications, ILinks links,
        IslandsInfo islands, Characters characters, TitleData titleData, GameHost host)
    {
        this.client = client;
        this.player = player;
        this.loginManager = loginManager;
        this.soundManager = soundManager;
        this.vibration = vibration;
        this.consentsManager = consentsManager;
        this.liteModeManager = liteModeManager;
        this.notifications = notifications;
        this.links = links;
        this.islands = islands;
        this.characters = characters;
        this.titleData = titleData;
        this.host = host;
    }

    /// <summary>Raised when the player has switched to another account or logged out, which requires a restart of the game.</summary>
    public event Action? OnExistingUserLoggedIn, OnLoggedOut;

    public event Action? OnSettingsOpened;

    public event Action<bool>? OnNotificationSwitched;
    public event Action? OnOpenMapClicked, OnInviteClicked, OnFriendsClicked, OnInboxClicked, OnNewsClicked, OnLeaderboardClicked;
    public event Action<INavigateable>? OnPushNavigateable, OnPopNavigateable;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        loginManager.OnSceneLoaded(router.popUps);
        MainMenu menu = router.mainMenu;
        menu.panel.OnBaseButtonClick.Add(MenuPanelButtonClickedHandler);
        menu.OnMenuButtonClicked.Add(() =>
        {
            SendEvent("Menu_clicked");
            OnPushNavigateable.Raise(menu);
            RenderMenuPanel();
        });
        menu.OnMenuButtonClose.Add(() => OnPopNavigateable.Raise(menu));
        ShowNotifications();
    }

    /// <summary>Shows or hides the mark for news on an entry.</summary>
    public void SetNotification(NotificationItem notificationItem, bool hasNotification)
    {
        if (hasNotification)
            enabledNotificationItems.Add(notificationItem);
        else
            enabledNotificationItems.Remove(notificationItem);
        ShowNotifications();
    }

    private void ShowNotifications()
    {
        if (!router.Exists())
            return;

        router.mainMenu.SetNotification(enabledNotificationItems.Count);
        foreach ((NotificationItem item, Badge badge) in router.mainMenu.panel.badges)
            badge.IsShown = enabledNotificationItems.Contains(item);
    }

    /// <param name="state">The state of a switch.</param>
    private static void SendEvent(string eventName, int? state = null) =>
        Send("menu", eventName, ("tab", state == null ? null : state == 1));

    private void RenderMenuPanel()
    {
        MenuPanel panel = router.mainMenu.panel;
        panel.Render(player.DisplayName, player.Avatar, loginManager.isFacebookAvailable, player.HasFacebookId());
        panel.RenderPlayerStats(
            characters.FindPlaying(player)?.DescribeAsPrize(), islands, player.Level, player.GetStars(),
            characters.AvailableCharacter(), characters.Count);
    }

    private void MenuPanelButtonClickedHandler(string id, int state)
    {
        switch (id)
        {
            case "Map":
                SendEvent("Map_button_opened");
                OnOpenMapClicked?.Invoke();
                break;
            case "Invite":
                OnInviteClicked.Raise();
                break;
            case "Friends":
                OnFriendsClicked.Raise();
                break;
            case "Inbox":
                OnInboxClicked.Raise();
                break;
            case "News":
                OnNewsClicked.Raise();
                break;
            case "Leaderboard":
                OnLeaderboardClicked.Raise();
                break;
            case "Settings":
                OpenSettings().Forget("Opening the settings");
                break;
            case "Facebook":
                ConnectFacebook().Forget("Connecting Facebook");
                break;
            case "Quit":
                router.popUps.Open(QUIT_POPUP_ID).Forget("Asking whether to quit");
                break;
        }
    }

    private async Task ConnectFacebook()
    {
        await router.popUps.Open(LOADING_POPUP_ID);
        FacebookConnection connection = FacebookConnection.failed;
        try
        {
            connection = await loginManager.LoginToFacebook(refreshToken: false, confirmAccountSwitch: true);
        }
        finally
        {
            // After a change of account, the loading popup stays until the game has restarted.
            if (connection != FacebookConnection.login)
                router.popUps.Close(LOADING_POPUP_ID);
        }

        if (connection == FacebookConnection.login)
            OnExistingUserLoggedIn.Raise();
        else if (connection != FacebookConnection.declined)
            router.mainMenu.MenuTrigger();

        RenderMenuPanel();
    }
}
