using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Manages the player's boosters: a prize brings one, the server activates it, a feature applies it, and it is removed when its time is up,
/// but not before the end of the running turn.
/// </summary>
internal sealed class GameBoosterManager : IFeature, IBundleItemOwner, ILiteModeHandler, IDisposable
{
    private const string TABLE = "boosters";

    private readonly Player player;
    private readonly Client client;
    private readonly Managers managers;
    private readonly UiEventManager uiEvents;
    private readonly GameHost host;

    /// <summary>The boosters whose time is up, until the turn is over.</summary>
    private readonly HashSet<string> boostersToRemove = [];

    /// <summary>Lets only one change at a time go to the server.</summary>
    private readonly Turnstile changing = new();

    private Dictionary<string, IGameBooster> gameBoosterHandlers = [];
    private GameBoosterDataWrapper data = new();
    private GameBoosterView? gameBoosterView;
    private IGamePlayManager? gamePlayManager;
    private bool isLiteMode;

    /// <summary>The boosters were fetched, or the request is running.</summary>
    private bool isFetched;

    public GameBoosterManager(
        Player player, Client client, PrizeManager prizeManager, Managers managers, UiEventManager uiEvents, GameHost host)
    {
        (this.player, this.client, this.managers, this.uiEvents, this.host) = (player, client, managers, uiEvents, host);
        foreach (string kind in BoosterTickets.Kinds)
            prizeManager.AddOwner(kind, this);
    }

    public void OnSceneLoaded(Router router)
    {
        gamePlayManager = router.board;
        isLiteMode = player.IsInLiteMode;
        gameBoosterHandlers = managers.All<IGameBooster>().ToDictionary(booster => booster.BoosterName);
        gameBoosterView = new GameBoosterView(router);
        gameBoosterView.OnTimerFinished += End;
        gameBoosterView.OnStickerClicked += OpenPopup;
        uiEvents.OnSetInteractable += gameBoosterView.SetInteractable;
        foreach ((string name, IGameBooster booster) in gameBoosterHandlers)
        {
            booster.OnOpenBoosterPopup += () => OpenPopup(name);
            booster.OnBoosterTimerEnded += () => End(name);
        }

        gamePlayManager.OnTurnEnded.Add(FetchIfMissing);
        FetchAndActivate().Forget("Fetching the player's boosters");
    }

    public void OnReturn()
    {
        ActivateBoosters();
        FetchIfMissing();
    }

    /// <summary>Ends when the booster is active. If it can't be activated, the player still gets the rest of the prize.</summary>
    public async Task Receive(IBundleItem item, PrizeOccasion occasion)
    {
        var ticket = (GameBoosterBundleTicket)item;
        try
        {
            Task beginning = GrantPrizeServer(ticket);
            await Task.WhenAll(
                gameBoosterView?.ShowPrizeEffect(ticket.BoosterName!, Describe(beginning), ticket.Images) ?? Task.CompletedTask, beginning);
            ActivateBoosters(ticket, occasion.Source);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report($"Starting the booster {ticket.BoosterName}", failure);
        }

        async Task<Dictionary<string, object?>> Describe(Task beginning)
        {
            await Task.WhenAny(beginning);
            return data.ConvertToDictionary(player.ServerTime, ticket.BoosterName!);
        }
    }

    /// <summary>Deactivates all boosters in lite mode. Their time runs on.</summary>
    public Task EnterLiteMode()
    {
        isLiteMode = true;
        boostersToRemove.Clear();
        foreach (string name in BoosterIds.GetAll())
            Deactivate(name);
        return Task.CompletedTask;
    }

    public async Task ExitLiteMode()
    {
        isLiteMode = false;
        try
        {
            await FetchAndActivate();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("Error activating boosters while exiting lite mode", failure);
        }
    }

    public void Dispose()
    {
        gamePlayManager?.OnTurnEnded.Remove(FetchIfMissing);
        gamePlayManager?.OnTurnEnded.Remove(RemoveBoostersOnTurnEnded);
        if (gameBoosterView != null)
            uiEvents.OnSetInteractable -= gameBoosterView.SetInteractable;
    }

    /// <summary>Retries the request for the boosters when the first one failed.</summary>
    private void FetchIfMissing()
    {
        if (!isFetched)
            FetchAndActivate().Forget("Fetching the player's boosters once more");
    }

    private async Task FetchAndActivate()
    {
        isFetched = true;
        try
        {
            foreach (string type in GameBoosterDataWrapper.boosterTypes)
                await FetchBoosterByType(type);
        }
        catch
        {
            isFetched = false;
            throw;
        }
        ActivateBoosters();
    }

    private async Task FetchBoosterByType(string? type)
    {
        switch (type)
        {
            case GameBoosterDataWrapper.MULTIPLIER_BOOSTER:
                data.multiplierBoosters = await client.FetchAllBoostersByType<MultiplierBooster>(type);
                break;
            case GameBoosterDataWrapper.DISCOUNT_BOOSTER:
                data.discountBoosters = await client.FetchAllBoostersByType<DiscountBooster>(type);
                break;
            case GameBoosterDataWrapper.CONFIGOVERRIDE_BOOSTER:
                data.configOverrideBoosters = await client.FetchAllBoostersByType<ConfigOverrideBooster>(type);
                break;
        }
    }

    /// <param name="received">The ticket that has just arrived.</param>
    private void ActivateBoosters(GameBoosterBundleTicket? received = null, string? source = null)
    {
        if (isLiteMode || gameBoosterView == null)
            return;

        foreach (string name in BoosterIds.GetAll())
        {
            try
            {
                Activate(name, received?.BoosterName == name ? received.AddedDuration : 0, source ?? "");
            }
            catch (Exception failure)
            {
                host.Report($"Activating the booster {name}", failure);
            }
        }
    }

    private void Activate(string name, int addedDuration, string source)
    {
        Dictionary<string, object?> booster = data.ConvertToDictionary(player.ServerTime, name);
        if (booster.Count == 0 || !gameBoosterHandlers.TryGetValue(name, out IGameBooster? handler))
            return;

        if ((int)booster["seconds_remaining"]! == 0)
        {
            End(name);
            return;
        }

        gameBoosterView!.ShowBadges(booster, addedDuration);
        handler.ActivateBooster(data);
        if (addedDuration > 0)
            SendEvent("booster_received", booster, source, addedDuration);
    }

    private void Deactivate(string name)
    {
        gameBoosterHandlers.GetValueOrDefault(name)?.DeactivateBooster();
        gameBoosterView?.RemoveBadges(name);
    }

    private async Task GrantPrizeServer(GameBoosterBundleTicket ticket)
    {
        await changing.Enter();
        try
        {
            await client.SaveGameBooster(ticket.BoosterInternalDataId, ticket.BoosterType, ticket.BoosterName);
            await FetchBoosterByType(ticket.BoosterType);

            // The booster's old time may have run out in this turn, but the ticket has extended it.
            boostersToRemove.Remove(ticket.BoosterName!);
        }
        finally
        {
            changing.Leave();
        }
    }

    /// <summary>Marks a booster for removal after the turn, which ends with the boosters that it began with.</summary>
    private void End(string name)
    {
        boostersToRemove.Add(name);
        gamePlayManager!.OnTurnEnded.Remove(RemoveBoostersOnTurnEnded);
        if (gamePlayManager.IsTurnInProgress)
            gamePlayManager.OnTurnEnded.Add(RemoveBoostersOnTurnEnded);
        else
            RemoveBoosters().Forget("Removing boosters");
    }

    private void RemoveBoostersOnTurnEnded()
    {
        gamePlayManager!.OnTurnEnded.Remove(RemoveBoostersOnTurnEnded);
        RemoveBoosters().Forget("Removing boosters after a turn");
    }

    private async Task RemoveBoosters()
    {
        await changing.Enter();
        try
        {
            foreach (string name in BoosterIds.GetAll().Where(boostersToRemove.Remove))
                await Remove(name);
        }
        finally
        {
            changing.Leave();
        }
    }

    /// <summary>Removes the booster on the server. If this fails, it is retried when the player comes back to the game.</summary>
    private async Task Remove(string name)
    {
        Dictionary<string, object?> booster = data.ConvertToDictionary(player.ServerTime, name);
        if (booster.Count == 0)
            return;

        Deactivate(name);
        try
        {
            var type = (string?)booster["booster_type"];
            await client.DeleteBooster(type, name);
            await FetchBoosterByType(type);
            SendEvent("booster_timesup", booster, source: "", addedDuration: 0);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report($"Failed to remove the booster {name}", failure);
        }
    }

    /// <summary>Reports a booster. When one was extended, the report's start time is the end of its old time.</summary>
    private static void SendEvent(string name, Dictionary<string, object?> booster, string source, int addedDuration)
    {
        var duration = (int)booster["duration"]!;
        bool wasActive = addedDuration > 0 && duration != addedDuration;
        DateTime start = DateTimeOffset.Parse((string)booster["time_activated"]!, CultureInfo.InvariantCulture).UtcDateTime;
        Send(
            TABLE, name, ("is_booster_active", wasActive), ("source", source), ("booster_type", booster["booster_name"]),
            ("start_time", Dates.GetAnalyticsTimestamp(wasActive ? start.AddSeconds(duration - addedDuration) : start)),
            ("end_time", Dates.GetAnalyticsTimestamp(start.AddSeconds(duration))));
    }

    private void OpenPopup(string name) => gameBoosterView!.OnBadgeClicked(
            name, data.ConvertToDictionary(player.ServerTime, name), gameBoosterHandlers.GetValueOrDefault(name))
        .Forget("Opening a booster's popup");
}
