using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Going away, coming back, and beginning anew.</summary>
public sealed partial class GameManager
{
    private const string SESSION_REVOKED_POPUP = "sessionRevokedPopup";
    private const string LOADING_POPUP = "loading";
    private const string WELCOME = "Welcome back!";

    /// <summary>Whoever was away for longer finds a game that has been started anew.</summary>
    private const float MAX_BACKGROUND_SECONDS = 7200f;

    /// <summary>No frame takes so long: the device has slept.</summary>
    private const float MAX_FRAME_SECONDS = 60f;
    private const float SECONDS_BEFORE_RELOAD = 1f;

    /// <summary>After a look at another window there is hardly anything to wait for.</summary>
    private const float RETURN_GRACE_SECONDS = 0.5f;

    /// <summary>When the player last had the game before them. By the calendar: no other clock goes on while the device sleeps.</summary>
    private DateTimeOffset lastSeen;
    private bool isInBackground;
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

    /// <summary>Nobody says that a lid was closed over the game, or that it is open again.</summary>
    public override void Update(float deltaTime)
    {
        if (isInBackground)
            return;

        DateTimeOffset now = Clock.Provider.GetUtcNow();
        if ((now - lastSeen).TotalSeconds > MAX_FRAME_SECONDS)
            ComeBack();

        lastSeen = now;
    }

    private void OnApplicationFocus(bool hasFocus)
    {
        isInBackground = !hasFocus;
        Managers?.Notifications.PauseApplication(isInBackground);
        SendEvent(hasFocus ? "app_load_from_bg" : "app_exit_for_bg");
        if (hasFocus)
            ComeBack();
    }

    private void ComeBack()
    {
        DateTimeOffset now = Clock.Provider.GetUtcNow();
        double secondsAway = (now - lastSeen).TotalSeconds;
        lastSeen = now;
        if (secondsAway > MAX_BACKGROUND_SECONDS)
            ReloadAfterTurn(WELCOME).Forget("Starting the game anew after the turn");
        else if (isSceneBound && returning.IsCompleted)
            (returning = ReturnFromBackground()).Forget("Coming back to the game");
    }

    /// <summary>Nobody may have been away: somebody has set the device's clock, and the character is on its way.</summary>
    private async Task ReloadAfterTurn(string greeting)
    {
        while (isSceneBound && Find<GamePlayManager>().IsTurnInProgress)
            await Clock.NextFrame(UntilDestroyed);

        ReloadScene(greeting);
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
        foreach (IFeature feature in Managers!.Features.All)
            feature.OnReturn();
        if (Models.Player.IsInLiteMode)
            return false;

        // First, because it comes back also where the open line doesn't.
        Managers.Energy.GiveEnergy(EnergyGiveType.RegeneratedEnergy);

        if (current.SocketWrapper is { } socket)
            await socket.ReturnFromBackground();

        await Managers.Energy.GiveEnergyTask;
        return true;
    }

    /// <summary>The player goes on elsewhere; here they can only begin anew.</summary>
    private void OnSessionRevoked()
    {
        if (isSessionRevokedHandled)
            return;

        isSessionRevokedHandled = true;

        // After a month away nobody else need be playing.
        if (client?.session?.HasRefreshExpired(TimeProvider.System.GetUtcNow().UtcDateTime) == true)
        {
            ReloadScene(WELCOME);
            return;
        }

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
