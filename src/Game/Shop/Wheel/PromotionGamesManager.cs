using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Plays the game that a ticket among the player's prizes opens. If the game fails, the remaining prizes are still granted, and the player
/// keeps what the server has drawn.
/// </summary>
public sealed class PromotionGamesManager(
    Client client, Catalog catalog, Player player, PrizeManager prizes, GaeBars claims, MarketTokens marketTokens, ILinks links, GameHost host,
    MissedPrizes missed)
    : IFeature, IBundleItemOwner, IDisposable
{
    private const string TICKET = "PromotionGameTicket", TABLE = "wheel_of_fortune", POPUP_ENDING = "popup", TOOLTIP_ENDING = "_tooltippopup";
    private const string TURNED_ALONE_POPUP = "wheelTurnedAlonePopup";

    /// <summary>Seconds before the loading popup covers a slow request.</summary>
    private const float GRACE_SECONDS = 0.5f;

    private readonly Dictionary<string, Task<PromotionGameConfig>> configMap = [];
    private Router router = null!;
    private Popups popUps = null!;

    public event Action? OnPromotionGameGranted;

    public void OnSceneLoaded(Router router)
    {
        (this.router, popUps) = (router, router.popUps);
        prizes.AddOwner(TICKET, this);
        PromotionGameTooltip.OnTooltipOpen(host).Add(Explain);
        missed.TellAtStart(router, WaitingSources.WHEEL, TURNED_ALONE_POPUP, RewardGainSource.PromotionGame, TABLE);
    }

    public void Dispose() => PromotionGameTooltip.OnTooltipOpen(host).Remove(Explain);

    /// <summary>Caches the settings. A failed request is tried again the next time.</summary>
    public Task<PromotionGameConfig> GetPromotionGameConfig(string gameId)
    {
        if (!configMap.TryGetValue(gameId, out Task<PromotionGameConfig>? config) || config.IsFaulted || config.IsCanceled)
            configMap[gameId] = config = client.LoadPromotionGameConfig(new() { ["game_id"] = gameId });
        return config;
    }

    public async Task Receive(IBundleItem item, PrizeOccasion occasion)
    {
        try
        {
            if (item is PromotionGameTicket { GameId: { } gameId } ticket)
                await Play(gameId, ticket.PromotionGameType + POPUP_ENDING, occasion.Source ?? "");
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("A ticket's game can't be played", failure);
        }

        OnPromotionGameGranted.Raise();
    }

    private void Explain(string gameId, Transform origin) => OpenTooltipPopup(gameId, origin).Forget($"Explaining {gameId}");

    /// <summary>Shows the possible prizes of a ticket that the player hasn't used.</summary>
    private async Task OpenTooltipPopup(string gameId, Transform origin)
    {
        Task<PromotionGameConfig> loading = popUps.WithLoader(GetPromotionGameConfig(gameId), GRACE_SECONDS);
        if (await popUps.AnswerOrTell(loading, $"Reading the prizes of {gameId}") is not { } config
            || await popUps.FindAsync(config.game_type + TOOLTIP_ENDING) is not PromotionGameTooltipPopup popup)
            return;

        await popup.Render(ShowPrizes(config), config.Images);
        popup.WhileOpen(popup.OnActionButtonClicked, () => links.ShowOdds(client, popUps));
        await popUps.Open(popup);
        popup.MoveToCenter(origin);
    }

    private List<Dictionary<string, object?>> ShowPrizes(PromotionGameConfig config) =>
        [.. config.prize_bundle_ids.Select(prize => catalog.GetValidPrize(prize).ResolvePrizes(config.vcmultipliers_id, player.GetLevel(), 1))];

    private async Task Play(string gameId, string popupId, string source)
    {
        PromotionGameConfig config = await popUps.WithLoader(GetPromotionGameConfig(gameId), GRACE_SECONDS);
        Report("wheel_of_fortune_granted");
        PlayablePromotionGamePopup popup = await popUps.FindOrThrow<PlayablePromotionGamePopup>(popupId);
        if (!string.IsNullOrEmpty(config.title))
            popup.title.Text = config.title;
        await popup.Render(ShowPrizes(config), config.Images);

        Task<PromotionGamePrize?> spin = Task.FromResult<PromotionGamePrize?>(null);
        Dictionary<string, long> bank = player.virtualCurrency;
        popup.WhileOpen(popup.OnClickPlay, () =>
        {
            Report("spin");
            bank = player.virtualCurrency;
            spin = Spin(popup, config);
        });
        popup.WhileOpen(popup.OnActionButtonClicked, () => links.ShowOdds(client, popUps));
        await popUps.OpenAndBlockUntilDeactivated(popup);
        if (await spin is { } won)
            await Grant(catalog.GetValidPrize(won));

        async Task Grant(CatalogItem prize)
        {
            Dictionary<string, object?> dictionary = PrizeManager.CreatePrizesDictionary(
                [prize], player.GetLevel(), config.vcmultipliers_id, setValue: true, includeGiftPrizes: true);
            Report("reward_collected",
                ("reward_amount", RewardsJson.ConvertToRewardsJson(PrizeManager.CreatePrizeAnalyticsDict(dictionary, includeGiftPrizes: false))),
                ("mes_reward", marketTokens.Report(prize.GetVcsPrizes(config.vcmultipliers_id, player.GetLevel(), 1), config.game_type, config.id)));
            await claims.Show(dictionary);
            await prizes.GrantPrizes(
                prize, config.vcmultipliers_id, RewardGainSource.PromotionGame, source: config.game_type, sourceId: config.id);
            await prizes.CheckBank(bank);
        }

        void Report(string name, params IEnumerable<(string, object?)> details) =>
            Send(TABLE, name, [("version", config.id), ("source", source), .. details]);
    }

    /// <summary>Null when the server hasn't answered. The balances are then loaded again, as the prize may have been granted.</summary>
    private async Task<PromotionGamePrize?> Spin(PlayablePromotionGamePopup popup, PromotionGameConfig config)
    {
        try
        {
            PromotionGamePrize won = await popUps.WithLoader(
                client.GrantPromotionGameReward(new() { ["game_id"] = config.id, ["playfab_id"] = player.GetPlayFabId() }), GRACE_SECONDS);
            popup.StopAnimation(config.prize_bundle_ids.FindIndex(prize => prize.prize_config_index == won.prize_config_index));
            popup.DelayClose().Forget("Closing a game");
            return won;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("The server hasn't answered which prize the wheel gives", failure);
            popup.Close();
            await router.TakeOverBalances(player);
            return null;
        }
    }
}
