using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Going away, coming back, and beginning anew.</summary>
public sealed partial class GameManager
{
    private const string SESSION_REVOKED_POPUP = "sessionRevokedPopup";
    private const string LOADING_POPUP = "loading";

    /// <summary>Whoever was away for longer finds a game that has been started anew.</summary>
    private const float MAX_BACKGROUND_SECONDS = 7200f;
    private const float SECONDS_BEFORE_RELOAD = 1f;

    /// <summary>After a look at another window there is hardly anything to wait for.</summary>
    private const float RETURN_GRACE_SECONDS = 0.5f;

    private float backgroundSince;
    private Task returning = Task.CompletedTask;
    private bool isSessionRevokedHandled, isReloading;

    /// <summary>Puts the whole game away and begins at the first screen. Whoever asks for it meanwhile gets the same.</summary>
    /// <param name="greeting">For the player who then waits.</param>
    public void ReloadScene(string greeting = "")
    {
        if (isReloading)
            return;

        isReloading = true;
        ReloadSceneTask(greeting).Forget("Starting the game anew");
    }

    private void OnApplicationFocus(bool hasFocus)
    {
        if (!hasFocus)
        {
            backgroundSince = Clock.RealTime;
            SendEvent("app_exit_for_bg");
            return;
        }

        SendEvent("app_load_from_bg");
        if (Clock.RealTime - backgroundSince > MAX_BACKGROUND_SECONDS)
            ReloadScene("Welcome back!");
        else if (isSceneBound && returning.IsCompleted)
            (returning = ReturnFromBackground()).Forget("Coming back to the game");
    }

    private async Task ReturnFromBackground()
    {
        if (client is { IsSessionRevoked: false } current)
            await MainPopups.WithLoader(CatchUp(current), RETURN_GRACE_SECONDS);
    }

    /// <summary>With what has happened while the player was away. True when all of it did.</summary>
    private async Task<bool> CatchUp(Client current)
    {
        await Models.Player.GetServerTime();
        if (Models.Player.IsInLiteMode)
            return false;

        if (current.SocketWrapper is { } socket)
            await socket.ReturnFromBackground();

        Managers!.Energy.GiveEnergy(EnergyGiveType.RegeneratedEnergy);
        await Managers.Energy.GiveEnergyTask;
        return true;
    }

    /// <summary>The player goes on elsewhere; here they can only begin anew.</summary>
    private void OnSessionRevoked()
    {
        if (isSessionRevokedHandled)
            return;

        isSessionRevokedHandled = true;
        OpenBeforeReload(SESSION_REVOKED_POPUP).Forget("Telling that the player goes on elsewhere");
    }

    /// <summary>Tells the player why, and starts anew once they have read it.</summary>
    private async Task OpenBeforeReload(string popupId, string? text = null)
    {
        Popups popups = MainPopups;
        if (await popups.FindAsync(popupId) is not { } popup)
        {
            ReloadScene();
            return;
        }

        await popup.Render(null, text, null, null);
        popup.OnDeactivate += () => ReloadScene();
        popups.ForceOpen(popup);
    }

    private async Task ReloadSceneTask(string greeting)
    {
        if (router.Exists())
        {
            router.Show();
            router.popUps.Open(LOADING_POPUP).Forget("Covering the game while it is started anew");
        }

        await Clock.Delay(SECONDS_BEFORE_RELOAD);
        GameHost host = Host;
        SceneObject.Destroy();
        await host.Scenes.LoadAlone(FIRST_SCENE);
        if (greeting != "")
            host.Scenes.Find<GreetingMessageHandler>()?.DisplayMessage(greeting);
    }
}
