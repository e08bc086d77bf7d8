using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Buried treasures as the main board sees them: maps on pillars bring tools for digging, the badge leads to the treasure board, and the
/// grand prize is granted on the way back.
/// </summary>
public abstract partial class FortuneChaseEventsManager(
    EventFrame frame, Characters characters, string liveopsId, string dye, FortuneChaseTerms terms, string[] boards)
    : BarEvent<FortuneChase>(frame, liveopsId), IVirtualCurrencyHandler, IBucketItemHandler
{
    private readonly Dictionary<string, FortuneChaseManager> games = [];
    private TournamentBadge badge = null!;

    public override string CurrencyItemId => terms.Currency;
    public override string[] BucketItemIds => terms.Maps;

    /// <summary>The player is at the treasure board, or on the way there.</summary>
    public bool IsInScene => games.Values.Any(game => game.IsRunning);

    internal FortuneChaseTerms Terms => terms;

    protected override string PointsId => terms.Points;
    protected override bool HasMark => true;

    public override bool IsAvailable() => base.IsAvailable() && (!Event!.IsCompleted || HasNextPhase);

    internal Dictionary<string, object?> DescribeGrandPrize() =>
        FindGrandPrize().ResolvePrizes(Event!.Config.grand_prize_vc_multipliers_id, Player.GetLevel(), 1);

    /// <summary>Rejects runs with a board that this event doesn't have.</summary>
    protected override bool IsWanted(FortuneChase found) => boards.Contains(found.GameType);

    protected override void Bind(Router router)
    {
        Badge = badge = router.Put(Place.Left1, $"{LiveopsID}Badge", new TournamentBadgeLayout(terms.Currency, dye, terms.Points));
        router.prizeGranter.Add(terms.Currency, $"{LiveopsID}Tools", terms.Currency, badge.Counter!);
        foreach (string board in boards)
        {
            var look = TreasureLook.Of(board);
            games[board] = new FortuneChaseManager(Frame, this, characters, look);
            router.transitions.transitionCanvasContainer.AddClouds(look.Tool, look.SceneId);
        }
    }

    protected override void Show()
    {
        base.Show();
        FollowBar(Bar!);
    }

    protected override void Open(bool isFirstTime)
    {
        if (isFirstTime)
            Send("fortune_chase_event_joined");
    }

    protected override Task Prepare(string source, int points)
    {
        Send("maps_collected", amount: points);
        return Task.CompletedTask;
    }

    protected override async Task Press()
    {
        if (!Event!.IsCompleted)
        {
            Send("badge_clicked");

            // The popup is skipped for a player who knows the board already and has tools left.
            if (IsAvailable() && Player.GetCurrency(terms.Currency) > 0 && games[Event.GameType].IsKnown(Event))
            {
                using IDisposable hold = Frame.Router.popUps.Hold();
                await Visit(hold);
            }
            else
                await base.Press();
        }
        else if (Event.IsLastPhase())
            await Frame.Router.popUps.Open($"{Event.GameType}CompletePopup");
        else
            await CompletePhase();
    }

    protected override async Task TellLevel()
    {
        Send("locked_badge_clicked");
        await base.TellLevel();
    }

    protected override async Task<PopUp?> RenderPopup()
    {
        Popups popups = Frame.Router.popUps;
        if (Bar is not { } bar || Event is not { } run || await popups.FindAsync($"{run.GameType}EntryPopup") is not GaePopup popup)
            return null;

        bar.SetPopupGaeBar(popup.GaeBar);
        FortuneChaseConfig config = run.Config;
        var view = new EntryPopupViewModel
        {
            gaeData = bar.FillGaeDataForGaeBar(),
            hideCloseButton = config.hide_close_button,
            showProgressBar = config.entry_popup_show_progress_bar,
            grandPrizes = config.entry_popup_show_grand_prize ? DescribeGrandPrize() : null,
            consecutiveEventViewData = run.IsConsecutive
                ? new(true, run.ChainIndex, run.ChainTotal, config.entry_popup_show_chain_index, config.entry_popup_show_grand_prize_chain_index)
                : default,
        };
        await popups.TryWithLoader(() => popup.Render(run.GaeBase.Score, Timer, view));
        Send("popup_open");

        string action = "x_button";
        popup.WhileOpen(popup.OnPlayPopup, () => action = "start_button")
            .OnceClosed(() => Send("popup_closed", "auto", details: [("action_taken", action)]));
        return LeadToScene(popup, popup.OnPlayPopup, Visit);
    }

    private CatalogItem FindGrandPrize() => Frame.Catalog.GetValidPrize(Event!.Config.prize_bundle, Event.Config.backup_prize_bundle);
}
