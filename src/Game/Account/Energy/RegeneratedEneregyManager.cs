using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Gives the player steps back over time, also for the time away. The server's clock says how long that was; the game shows the steps and has the
/// server credit the same amount.
/// </summary>
public sealed class RegeneratedEneregyManager : ILiteModeHandler, IDisposable
{
    private const string EVENT_GIVE_REGEN_ENERGY = "give_regenerated_energy";
    private const string EVENT_GIVE_TIMER_ENERGY = "give_timer_energy";

    private readonly Player player;
    private readonly Tolvik.Game game;
    private readonly Client client;
    private readonly INotificationManager notifications;
    private readonly GameHost host;
    private EnergyReminder? reminder;
    private IStepsDisplay? display;
    private bool isLiteMode;

    /// <summary>Between the press and the moment when both game and server have counted the turn, their numbers of steps differ.</summary>
    private bool isTurnOpen;

    /// <summary>The player is on a visit whose prizes the server has paid and the game hasn't.</summary>
    private bool isVisiting;
    private bool isHeldBack;

    public RegeneratedEneregyManager(
        Player player, Tolvik.Game game, Client client, INotificationManager notifications, GameHost host)
    {
        this.player = player;
        this.game = game;
        this.client = client;
        this.notifications = notifications;
        this.host = host;
        player.OnBankRead += FollowServer;
    }

    /// <summary>Game and server may differ in the steps, or in the time until the next ones.</summary>
    public event Action? OnGrantFailed;

    /// <summary>The latest grant. Wait for it before you change the steps in another way.</summary>
    public Task GiveEnergyTask { get; private set; } = Task.CompletedTask;

    private EnergyClock Rules => new(game.maxEnergy, game.energyRegenrationTime, game.energyRegenerationAmount);

    /// <summary>Gives the steps that are due. Each newly loaded board brings its own display.</summary>
    public void OnSceneLoaded(IStepsDisplay stepsDisplay)
    {
        display?.OnTimerFinish -= GiveTimerEnergy;
        display = stepsDisplay;
        display.OnTimerFinish += GiveTimerEnergy;
        GiveEnergy(EnergyGiveType.RegeneratedEnergy);

        if (reminder == null && notifications.GetLocalNotificationConfig(LocalNotificationId.EnergyRegenerated) is { isActive: true } config)
            reminder = new EnergyReminder(notifications, config, SecondsToFullEnergy);
    }

    /// <summary>Grants run one after the other: two at a time would pay the same minutes twice.</summary>
    public void GiveEnergy(EnergyGiveType type)
    {
        if (isLiteMode)
            return;

        GiveEnergyTask = GiveAfter(GiveEnergyTask, type);
        GiveEnergyTask.Forget("Giving back energy");
    }

    /// <summary>Holds steps back until <see cref="EndTurn"/>, because game and server count the turn at different moments.</summary>
    public void BeginTurn() => isTurnOpen = true;

    /// <summary>Holds steps back until <see cref="EndVisit"/>: the server pays a visit's prizes at once, the game when the player is back.</summary>
    public void BeginVisit() => isVisiting = true;

    /// <summary>Gives the steps that came due during the visit.</summary>
    public void EndVisit()
    {
        isVisiting = false;
        GiveWhatWasHeldBack();
    }

    /// <summary>Gives the steps that came due during the turn.</summary>
    /// <param name="isReportedLate">The server's clock runs behind the countdown, which has to follow it.</param>
    public void EndTurn(bool isReportedLate)
    {
        isTurnOpen = false;
        isHeldBack |= isReportedLate;
        GiveWhatWasHeldBack();
    }

    public Task EnterLiteMode()
    {
        isLiteMode = true;
        display?.StopTimer();
        return Task.CompletedTask;
    }

    /// <summary>Gives the steps that came due in lite mode, without waiting for the server.</summary>
    public Task ExitLiteMode()
    {
        isLiteMode = false;
        GiveEnergy(EnergyGiveType.RegeneratedEnergy);
        return Task.CompletedTask;
    }

    public void Dispose()
    {
        player.OnBankRead -= FollowServer;
        display?.OnTimerFinish -= GiveTimerEnergy;
        reminder?.Dispose();
    }

    /// <summary>The server's bank may hold fewer steps than the maximum again, and then needs a countdown.</summary>
    private void FollowServer()
    {
        if (display != null)
            GiveEnergy(EnergyGiveType.RegeneratedEnergy);
    }

    private void GiveTimerEnergy() => GiveEnergy(EnergyGiveType.TimerEnergy);

    private async Task GiveAfter(Task previous, EnergyGiveType type)
    {
        // The previous grant has logged its own failure. The countdown stops itself after raising OnTimerFinish, so it can only be started again in
        // the next frame.
        await previous.WhenOver();
        await host.Clock.NextFrame();

        if (IsHeldBack())
            return;

        bool isSure = false;
        try
        {
            isSure = await (type == EnergyGiveType.TimerEnergy ? GiveTimerGrant() : GiveCatchUpGrant());
        }
        finally
        {
            if (!isSure)
                OnGrantFailed.Raise();
        }
    }

    /// <returns>False when the server may have other steps now.</returns>
    private async Task<bool> GiveCatchUpGrant()
    {
        Dictionary<string, long> bank = await client.GetVirtualCurrency();
        if (!bank.TryGetValue(Currencies.STEPS, out long serverSteps) || serverSteps >= game.maxEnergy)
            return true;

        // A turn that begins during this request changes nothing: the server still has its steps.
        int elapsed = await player.GetTimerAsync();
        if (isLiteMode)
            return true;

        // The server may have paid a prize that the player is still looking at.
        long steps = player.GetSteps();
        long grant = Rules.Due(elapsed, Math.Max(steps, serverSteps));
        ShowCountdown(steps + grant, Rules.SecondsToNext(elapsed));

        if (grant < 1)
            return true;

        display?.IncreaseValueInstantly(grant);
        SendEvent(EVENT_GIVE_REGEN_ENERGY, grant);
        return await player.GiveRegenereatedEneregy(grant);
    }

    private bool IsHeldBack() => isHeldBack |= isTurnOpen || isVisiting;

    private void GiveWhatWasHeldBack()
    {
        if (!isHeldBack)
            return;

        isHeldBack = false;
        GiveEnergy(EnergyGiveType.RegeneratedEnergy);
    }

    /// <returns>See <see cref="GiveCatchUpGrant"/>.</returns>
    private async Task<bool> GiveTimerGrant()
    {
        long steps = player.GetSteps();
        long grant = Math.Min(game.energyRegenerationAmount, game.maxEnergy - steps);

        if (isLiteMode || grant < 1)
            return true;

        display?.IncreaseValue(grant);
        ShowCountdown(steps + grant, game.energyRegenrationTime);
        SendEvent(EVENT_GIVE_TIMER_ENERGY, grant);
        return await player.GiveRegenereatedEneregy(grant);
    }

    /// <summary>0 when the player has all steps.</summary>
    private int SecondsToFullEnergy()
    {
        if (display is not { IsTimerActive: true })
            return 0;

        long missing = game.maxEnergy - (player.GetSteps() + game.energyRegenerationAmount);
        long periods = missing < 1 ? 0 : (missing + game.energyRegenerationAmount - 1) / game.energyRegenerationAmount;
        return (int)(display.SecondsLeft + periods * game.energyRegenrationTime);
    }

    private void ShowCountdown(long steps, int seconds)
    {
        if (steps < game.maxEnergy)
            display?.StartTimer(seconds);
        else
            display?.StopTimer();
    }

    private void SendEvent(string eventName, long steps) =>
        Send("timer_energy", eventName, ("steps_regenerated", steps), ("moves_refill_time", display?.SecondsLeft));
}
