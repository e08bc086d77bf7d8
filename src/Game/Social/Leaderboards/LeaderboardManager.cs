using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

internal sealed class LeaderboardManager(Client client, MainMenuManager mainMenuManager, LoginManager loginManager, Player player)
    : IFeature, ITellsMoments, IDisposable
{
    private const string LEADERBOARD_POPUP_ID = "leaderboardPopup";

    private static readonly string[] leaderboards = ["friends", "global", "local"];

    private Router router = null!;
    private Task opening = Task.CompletedTask;

    public event Action<Moment>? OnMoment;

    /// <summary>Raised when the player has switched to another account, which requires a restart of the game.</summary>
    public event Action? OnExistingUserLoggedIn;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        mainMenuManager.OnLeaderboardClicked += OpenFromMenu;
        router.topPanel.GetTab(TopPanel.STARS_TAB_NAME)!.OnTabClicked.Add(() =>
        {
            if (router.menuTabs.GetCurrentTab()?.id == MenuTabConstants.GAME_TAB_NAME)
                Open("xp");
        });
    }

    public void Dispose() => mainMenuManager.OnLeaderboardClicked -= OpenFromMenu;

    private void OpenFromMenu() => Open("menu");

    private void Open(string source)
    {
        if (!opening.IsCompleted)
            return;

        Send("menu", "Leaderboard_button_opened", ("source", source));
        (opening = RenderLeaderboard()).Forget("Opening the rankings");
    }

    private async Task RenderLeaderboard()
    {
        if (await router.popUps.FindAsync(LEADERBOARD_POPUP_ID) is not LeaderboardPopUp popup || router.popUps.OpenPopups.Contains(popup))
            return;

        popup.WhileOpen(popup.OnLeaderboardChanged, tab => Send("menu", "leaderboard_tab_opened", ("tab", tab)));
        popup.WhileOpen(popup.OnAvatarTapped, new AvatarTapHandler(router.popUps).AvatarTapped);
        popup.WhileOpen(popup.OnFacebookClicked, () => ConnectFacebook(popup).Forget("Connecting Facebook"));
        popup.OnceClosed(() => OnMoment.Raise(new Moment(EventType.LeaderboardClosed)));
        Task<Dictionary<string, object?>> boards = client.GetLeaderboards(leaderboards, Currencies.STARS);
        await router.popUps.Open(popup);
        popup.Render(boards, loginManager.isFacebookAvailable && !player.HasFacebookId());
    }

    private async Task ConnectFacebook(PopUp popup)
    {
        FacebookConnection connection = await router.popUps.WithLoader(
            loginManager.LoginToFacebook(refreshToken: false, confirmAccountSwitch: true));
        if (connection == FacebookConnection.login)
            OnExistingUserLoggedIn.Raise();
        else if (connection != FacebookConnection.declined)
            router.popUps.Close(popup);
    }
}
