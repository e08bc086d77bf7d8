using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// A game of guesses, from its ticket to the prizes. Before each guess the player can go home with everything won so far. After a wrong guess
/// they can pay for another one, or leave without prizes; only when no other guess is possible do they keep what was won.
/// </summary>
/// <param name="tell">Raises the moments that popups may follow.</param>
public sealed partial class GuessingGameManager(
    EventFrame frame, AdsManager ads, ILinks links, string gameType, string sceneId, string picture, Action<Moment> tell)
    : SceneVisit<GuessingCanvas>(frame)
{
    /// <summary>The games' name in reports of their prizes.</summary>
    internal const string SOURCE = "guessing_game";

    private const string MISSION_WIN_GUESSING = "win_guessing";
    private const float GRACE_SECONDS = 0.5f;

    private string gameId = "";
    private Tolvik.GuessingGame? game;
    private End end;

    private enum End
    {
        /// <summary>The player leaves before a guess, with everything won so far.</summary>
        GoesHome,

        /// <summary>All guesses were right.</summary>
        Wins,
        LosesAll,

        /// <summary>The server doesn't answer any more, so only the server knows the prizes.</summary>
        Fails
    }

    public override string SceneId => sceneId;

    /// <summary>The name that tickets use for the game.</summary>
    public string GameType => gameType;

    /// <summary>The picture that is shown on the way to the scene.</summary>
    public string Picture => picture;

    protected override IReadOnlyList<Dictionary<string, object?>>? Images => game?.Config.images;

    private Player Player => Frame.Player;
    private Popups PopUps => Frame.Router.popUps;
    private string? Table => game!.Config.vcmultipliers_id;

    /// <summary>Ends when the player is back, and the prizes are granted.</summary>
    public async Task Play(string id, RewardGainSource source)
    {
        (gameId, game, end) = (id, null, End.GoesHome);
        Report("guessing_game_granted", source == RewardGainSource.None ? [] : [("source", source)]);
        await Announce();
        await Stay();
        if (end == End.Wins)
            tell(new Moment(EventType.WinJackpotVadiz, new() { ["preemptivePromotionId"] = game!.Config.id }));
    }

    protected override async Task Arrive()
    {
        var joined = new Tolvik.GuessingGame(Frame.Client, await Frame.Client.CreateMinigame(gameId), gameId, Frame.Catalog);
        await joined.FillMatch();
        Follow(game = joined);
        joined.OnUpdatePrizeFailed += problem => Report("update_prize_failed", ("error", problem));
        Report("guessing_game_started");
        Canvas.Dress(joined.Config.is_vip, joined.Config.background_color);
        await Canvas.Render([.. joined.Config.levels.Select(Describe)], Describe(joined.GrandPrize));
        await Canvas.board.Open();
        Canvas.infoButton.OnClick.Add(() => Explain().Forget("Explaining a game"));
        Canvas.backButton.OnClick.Add(() => AskToLeave().Forget("Asking whether to go home"));
    }

    protected override void Begin() => PlayToEnd(game!).Forget($"Playing {gameId}");

    protected override async Task Return(string reason)
    {
        if (end is End.GoesHome or End.LosesAll)
            Report("quit_confirmed_clicked", ("reason", reason));
        IReadOnlyList<CatalogItem> won = end switch
        {
            End.GoesHome or End.Wins => game!.NextBank,
            _ => [],
        };

        // The server pays while the player looks at the prizes.
        Dictionary<string, long> bank = Player.virtualCurrency;
        Task closing = end == End.LosesAll ? game!.LoseItAll() : game!.Quit(isCompleted: end == End.Wins);
        if (won.Count > 0)
            await ShowPrizes(won);
        await FinishClosing(closing, hasShownPrizes: won.Count > 0);
        if (won.Count > 0)
        {
            await Frame.Prizes.GrantPrizes(won, Table, RewardGainSource.None, source: SOURCE, sourceId: game.Config.id);
            await Frame.Prizes.CheckBank(bank);
        }

        if (end == End.Fails || game!.IsBankIncomplete)
            await Frame.Router.TakeOverBalances(Player);
    }

    /// <summary>
    /// Announces the game with its rules and its grand prize, so that no ticket takes players off the board without a word. The popup has no way
    /// out but to play.
    /// </summary>
    private async Task Announce()
    {
        Dictionary<string, GuessingConfiguration> games = await PopUps.WithLoader(Frame.Client.GetMiniGames(gameType), GRACE_SECONDS);
        if (!games.TryGetValue(gameId, out GuessingConfiguration? configuration))
            throw new InvalidOperationException($"There is no game {gameId}");

        GuessingEntryPopup popup = await PopUps.FindOrThrow<GuessingEntryPopup>($"{gameType}EntryPopup");
        CatalogItem grand = Frame.Catalog.GetValidPrize(configuration.grand_prize_bundle_v2, configuration.grand_prize_backup_bundle_v2);
        await popup.Render(
            grand.ResolvePrizes(configuration.vcmultipliers_id, Player.GetLevel(), 1), configuration.levels.Count,
            configuration.is_vip, configuration.images);
        await PopUps.OpenAndBlockUntilDeactivated(popup);
    }

    private async Task ShowPrizes(IReadOnlyList<CatalogItem> won)
    {
        if (await PopUps.FindAsync($"{gameType}Rewards") is not RewardClaimPopup popup)
            return;

        Dictionary<string, object?> prizes =
            PrizeManager.CreatePrizesDictionary(won, Player.GetLevel(), Table, setValue: true, includeGiftPrizes: true);
        Report("reward_popup_popped", won, []);
        await popup.Render(prizes, activeExtraImage: game!.Config.is_vip);
        await PopUps.OpenAndBlockUntilDeactivated(popup);
        Report("reward_collected", won, []);
    }

    /// <summary>Waits for the server's payment. If this fails, the server pays later, so the player isn't told.</summary>
    private async Task FinishClosing(Task closing, bool hasShownPrizes)
    {
        try
        {
            await PopUps.WithLoader(() => closing, GRACE_SECONDS);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Report($"Closing {gameId}", failure);

            // Otherwise, the next start would show the prizes again.
            if (hasShownPrizes)
                Frame.Client.EndMatch(game!.MatchId, (long)GuessingState.Quit).Forget($"Closing {gameId} later");
        }
    }

    private Rung Describe(Level level) => new(Describe(game!.FindPrize(level)), level.milestone == Level.EXTRA_CUP);

    private Dictionary<string, object?> Describe(CatalogItem prize) => prize.ResolvePrizes(Table, Player.GetLevel(), 1);
}
