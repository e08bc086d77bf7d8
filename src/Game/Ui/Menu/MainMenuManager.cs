using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Fills the main menu and the settings, and does what their buttons say, or tells those who do.</summary>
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

    /// <summary>The device plays another account now, or none: the game has to begin anew.</summary>
    public event Action? OnExistingUserLoggedIn, OnLoggedOut;

    /// <summary>The settings are about to be seen.</summary>
    public event Action? OnSettingsOpened;

    /// <summary>The player has switched a notification on or off.</summary>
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

    /// <summary>Something new waits behind an entry, or doesn't any more.</summary>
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

    /// <param name="state">Of a switch.</param>
    private static void SendEvent(string eventName, int? state = null) =>
        Send("menu", eventName, ("tab", state == null ? null : state == 1));

    private void RenderMenuPanel()
    {
        MenuPanel panel = router.mainMenu.panel;
        panel.Render(player.DisplayName, player.Avatar, loginManager.isFacebookAvailable, player.HasFacebookId());
        panel.RenderPlayerStats(
            characters.FindPlaying(player)?.ConvertCharacterToDictionary(), islands, player.Level, player.GetStars(),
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
            // With another account everything is loaded anew, and until then the player waits.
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
