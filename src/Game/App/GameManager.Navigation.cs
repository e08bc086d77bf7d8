using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>Handles the back key: with nothing else open, the game asks whether to quit.</summary>
public sealed partial class GameManager : INavigateable
{
    private const string QUIT_POPUP = "gameQuitPopup";

    public void OnNavigation()
    {
        if (MainPopups.OpenPopupsAmount == 0)
            MainPopups.Open(QUIT_POPUP).Forget("Asking whether to quit");
    }

    private void StartNavigation()
    {
        DeviceNavigationManager navigation = Managers!.Navigation;
        navigation.Init();
        navigation.OnPushNavigateable(this);
        navigation.AddNavigationHandler(Managers.MainMenu);
        navigation.AddNavigationHandler(Managers.Islands);
        navigation.AddNavigationHandler(Managers.Map);
        navigation.AddNavigationHandler(loginManager.GetPopups);
    }

    /// <summary>Has the back key close the popups of the board from now on.</summary>
    private void FollowPopups()
    {
        Managers!.Navigation.RemoveNavigationHandler(loginManager.GetPopups);
        Managers.Navigation.AddNavigationHandler(router!.popUps);
    }
}
