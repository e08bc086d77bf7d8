using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The end of a tournament: the result is asked for, shown, and what it has brought is given. Whatever fails, the next one can come.</summary>
public abstract partial class TournamentManager
{
    private const string RESULT = "Result";

    /// <summary>Spelt as reports are read.</summary>
    private const string SUMMARY = "sammary";
    private const string MISSION_TOURNAMENT_WIN = "win_tournaments", MISSION_RACE_WIN = "win_races";

    /// <summary>The best places are celebrated by others too.</summary>
    private const int TOP_RANK_LIMIT = 3;

    /// <summary>The server knows it at once, if its clock isn't behind. After all of them there is none.</summary>
    private static readonly float[] secondsBetweenQuestions = [0.5f, 1f, 2f, 5f, 10f, 30f, 30f, 30f];

    private CompletedTournament? result;

    /// <summary>The player has yet to collect what a tournament has brought.</summary>
    public bool HasCompletedTournament() => result != null;

    /// <summary>Filled, but not opened. What follows waits until everything is given.</summary>
    internal async Task<PopUp?> RenderResult()
    {
        Popups popUps = Frame.Router.popUps;
        if (result is not { } ended
            || await popUps.FindAsync((ended.IsRace ? RACE_POPUP_ID : TOURNAMENT_POPUP_ID) + RESULT) is not TournamentResultPopup popup
            || popUps.OpenPopups.Contains(popup))
            return null;

        List<Dictionary<string, object?>> best = [.. ended.Records.Take(TOP_RANK_LIMIT).Select(record => TournamentBoard.Describe(record, null))];
        await popUps.WithLoader(
            () => popup.Render(
                Name(ended.Title, ended.IsRace), best, ended.OwnerRecord.owner_id, ended.OwnerRecord.rank, DescribePrize(ended), ended.Images), graceTime: 0f);
        if (IsPresent(ended))
        {
            Report(ANALYTICS_POPUP_OPENED, source: HasSeenLiveopsPopup() ? "app_load" : "join_bucket", type: SUMMARY);
            popup.OnceClosed(() => Report(ANALYTICS_POPUP_CLOSED, source: "x_button"));
        }
        else
            Report(ended, ANALYTICS_RESULT_POPUP_OPENED);
        IDisposable hold = popUps.Hold();
        return popup.OnceClosed(() => Collect(ended, hold).Forget($"Giving what {LiveopsID} has brought"));
    }

    /// <summary>It has ended while the game runs, and its record is still there.</summary>
    private bool IsPresent(CompletedTournament ended) => Event is { } run && run.Id == ended.ID && run.StartDate == ended.StartTime;

    private Dictionary<string, object?> DescribePrize(CompletedTournament ended) => ended.Prize is { } prize
        ? PrizeManager.CreatePrizesDictionary([prize], Player.GetLevel(), ended.VCMultipliersId, setValue: true, includeGiftPrizes: true)
        : [];

    /// <summary>From an earlier visit. The game starts without it when it can't be read.</summary>
    private async Task LookForResult()
    {
        try
        {
            result = Player.IsInTutorial ? null : await CompletedTournament.Fetch(Frame.Client, Frame.Catalog, LiveopsID);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Note($"The result of {LiveopsID} can't be read: {failure.Message}");
        }
    }

    /// <summary>The time is up.</summary>
    private async Task Award()
    {
        Tournament? over = Event;
        await WaitForBoard();
        if (over == null || over != Event || !over.WasPlayerJoined())
            return;

        foreach (float seconds in secondsBetweenQuestions)
        {
            await LookForResult();
            if (result != null || over != Event)
                break;
            await Frame.Clock.Delay(seconds, Frame.Router.UntilDestroyed);
        }

        // There is nothing to be collected: the server has never seen the player on a board.
        if (result == null && over == Event)
            await Renew();
        else
            RenderBadge();
    }

    /// <summary>Once, however the popup was closed.</summary>
    private async Task Collect(CompletedTournament ended, IDisposable hold)
    {
        if (result != ended)
        {
            hold.Dispose();
            return;
        }

        result = null;
        Frame.UiEvents.AddBlocker(this);
        try
        {
            Dictionary<string, long> bankWhenPaid = Player.virtualCurrency;
            TellServer(ended).Forget($"Collecting what {LiveopsID} has brought");
            if (ended.Prize is { } prize)
            {
                await Frame.Prizes.GrantPrizes(
                    prize, ended.VCMultipliersId, ended.IsRace ? RewardGainSource.Race : RewardGainSource.Tournament,
                    source: ended.IsRace ? "race" : "tournament", sourceId: FindSourceId(ended));
            }

            await Frame.Prizes.CheckBank(bankWhenPaid);
            if (ended.OwnerRecord.rank == 1)
                Player.OnMissionUpdate(ended.IsRace ? MISSION_RACE_WIN : MISSION_TOURNAMENT_WIN, 1, 0);
            if (IsPresent(ended))
                Report(ANALYTICS_END_REWARD_COLLECTION, completedPrize: DescribePrize(ended));
            else
                Report(ended, ANALYTICS_END_REWARD_COLLECTION, DescribePrize(ended));
        }
        finally
        {
            Frame.UiEvents.RemoveBlocker(this);
            hold.Dispose();
        }

        seenRank = 0;
        if (ended.OwnerRecord.rank <= TOP_RANK_LIMIT)
        {
            Tell(new Moment(
                ended.IsRace ? EventType.WinRace : EventType.WinTournament, new() { ["preemptivePromotionId"] = ended.OwnerRecord.rank }));
        }

        // The next one may have waited for it.
        await Renew();
    }

    /// <summary>If it refuses, the player has what the server says.</summary>
    private async Task TellServer(CompletedTournament ended)
    {
        try
        {
            await ended.Grant();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Note($"The prize of {LiveopsID} is refused: {failure.Message}");
            await Frame.Router.TakeOverBalances(Player);
        }
    }
}
