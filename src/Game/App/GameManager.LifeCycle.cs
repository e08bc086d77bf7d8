using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>Background, return and restart of the game.</summary>
public sealed partial class GameManager
{
    private const string SESSION_REVOKED_POPUP = "sessionRevokedPopup";
    private const string LOADING_POPUP = "loading";
    private const string WELCOME = "Welcome back!";

    /// <summary>The longest absence after which the game isn't restarted.</summary>
    private const float MAX_BACKGROUND_SECONDS = 7200f;

    /// <summary>A longer frame means that the device was asleep.</summary>
    private const float MAX_FRAME_SECONDS = 60f;
    private const float SECONDS_BEFORE_RELOAD = 1f;

    /// <summary>Switching windows for a moment needs hardly any catching up, so the loading popup appears only after this time.</summary>
    private const float RETURN_GRACE_SECONDS = 0.5f;

    /// <summary>When the game was last in the foreground. Wall-clock time, because other clocks stop while the device sleeps.</summary>
    private DateTimeOffset lastSeen;
    private DateTimeOffset lastPress;
    private bool isInBackground;
    private Task returning = Task.CompletedTask;
    private bool isSessionRevokedHandled, isReloading;

    /// <summary>Ends the whole game and restarts it at the first screen. Does nothing while a restart is under way.</summary>
    /// <param name="greeting">Shown during the restart.</param>
    public void ReloadScene(string greeting = "")
    {
        if (isReloading)
            return;

        isReloading = true;
        ReloadSceneTask(greeting).Forget("Starting the game anew");
    }

    /// <summary>Detects that the device was asleep, of which the system sends no event.</summary>
    public override void Update(float deltaTime)
    {
        if (isInBackground)
            return;

        DateTimeOffset now = Clock.Provider.GetUtcNow();
        if ((now - lastSeen).TotalSeconds > MAX_FRAME_SECONDS)
            ComeBack();

        lastSeen = now;
        if (!Host.Input.PointerWentDown && !Host.Input.WentDown(Keys.Space))
            return;

        // A computer may stay awake over the night, with the game in front. Only a start brings the next day's gift.
        if (isSceneBound && client is not { IsSessionRevoked: true } && (now - lastPress).TotalSeconds > MAX_BACKGROUND_SECONDS)
            ReloadAfterTurn().Forget("Starting the game anew after the turn");

        lastPress = now;
    }

    private void OnApplicationFocus(bool hasFocus)
    {
        isInBackground = !hasFocus;
        Managers?.Notifications.PauseApplication(isInBackground);
        client?.SocketWrapper?.SetAway(isInBackground);
        SendEvent(hasFocus ? "app_load_from_bg" : "app_exit_for_bg");
        if (hasFocus)
            ComeBack();
    }

    private void ComeBack()
    {
        DateTimeOffset now = Clock.Provider.GetUtcNow();
        double secondsAway = (now - lastSeen).TotalSeconds;
        lastSeen = now;

        // Whoever plays on another device would be thrown out there.
        if (client is { IsSessionRevoked: true })
            return;

        if (secondsAway > MAX_BACKGROUND_SECONDS)
            ReloadAfterTurn().Forget("Starting the game anew after the turn");
        else if (isSceneBound && returning.IsCompleted)
            (returning = ReturnFromBackground()).Forget("Coming back to the game");
    }

    /// <summary>Waits for the end of the turn: a change of the device's clock looks like a long absence, even while the character walks.</summary>
    private async Task ReloadAfterTurn()
    {
        await Clock.WaitWhile(() => isSceneBound && Find<GamePlayManager>().IsTurnInProgress, UntilDestroyed);
        if (isReloading)
            return;

        gameConfig.LoginBeforeAbsence = client?.session ?? loginBeforeAbsence;
        ReloadScene(WELCOME);
    }

    private async Task ReturnFromBackground()
    {
        if (client is { } current)
            await MainPopups.WithLoader(CatchUp(current), RETURN_GRACE_SECONDS);
    }

    /// <summary>Catches up with the time in the background. False in lite mode, which leaves most of it out.</summary>
    private async Task<bool> CatchUp(Client current)
    {
        SkipTime((int)(await Models.Player.GetServerTime()).TotalSeconds);
        foreach (IFeature feature in Managers!.Features.All)
            feature.OnReturn();
        if (Models.Player.IsInLiteMode)
            return false;

        // Steps come first, because they come back even if the open connection doesn't.
        Managers.Energy.GiveEnergy(EnergyGiveType.RegeneratedEnergy);

        if (current.SocketWrapper is { } socket)
            await Task.WhenAny(socket.ReturnFromBackground(), Clock.Delay(SocketWrapper.PATIENCE_SECONDS, UntilDestroyed));

        await Managers.Energy.GiveEnergyTask;
        return true;
    }

    /// <summary>Corrects all countdowns, in the scenes of events too, by the time for which the device was asleep.</summary>
    private void SkipTime(int seconds)
    {
        // The steps' countdown is left out, because it restarts when the regenerated steps are granted. If it ended before
        // that, some would be granted twice.
        foreach (Timer timer in Host.Scenes.FindAll<Timer>(includeHidden: true).Where(timer => timer != router?.stepsTimer))
            timer.Skip(seconds);
    }

    /// <summary>The player has logged in on another device; here the game can only restart.</summary>
    private void OnSessionRevoked()
    {
        if (isSessionRevokedHandled)
            return;

        isSessionRevokedHandled = true;

        // After a month away the session has expired by itself, so there needn't be another device.
        if (client?.session?.HasRefreshExpired(TimeProvider.System.GetUtcNow().UtcDateTime) == true)
        {
            ReloadScene(WELCOME);
            return;
        }

        // Nobody is at this device any more, and the server counts nothing that is built here.
        Managers?.AutoPlay.StopAutoPlay();
        OpenBeforeReload(SESSION_REVOKED_POPUP).Forget("Telling that the session has ended on this device");
    }

    /// <summary>Tells the player the reason, and restarts the game once the popup is closed.</summary>
    private async Task OpenBeforeReload(string popupId, string? text = null)
    {
        // Once the player goes on elsewhere, all else fails here. The popup that says so may not be covered.
        if (isSessionRevokedHandled && popupId != SESSION_REVOKED_POPUP)
            return;

        Popups popups = MainPopups;
        if (await popups.FindAsync(popupId) is not { } popup)
        {
            ReloadScene();
            return;
        }

        await popup.Render(null, text, null, null);
        popup.EndsGame = true;
        popup.OnDeactivate += () => ReloadScene();
        popups.ForceOpen(popup);
    }

    private async Task ReloadSceneTask(string greeting)
    {
        // The server has ended the match of a visit meanwhile, and nobody should ask for another one.
        client?.SocketWrapper?.Dispose();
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
