using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Fetches and shows the result of a tournament, and grants its prize. Whatever fails, the next tournament can begin.</summary>
public abstract partial class TournamentManager
{
    private const string RESULT = "Result", TABLE_POPUP_ID = "tournamentTable";

    /// <summary>The misspelling is part of the report format.</summary>
    private const string SUMMARY = "sammary";
    private const string MISSION_TOURNAMENT_WIN = "win_tournaments", MISSION_RACE_WIN = "win_races";

    /// <summary>The ranks on the podium, which also count as a win.</summary>
    private const int TOP_RANK_LIMIT = 3;

    /// <summary>The server usually has the result at once, unless its clock is behind. After the last attempt the player gets no result.</summary>
    private static readonly float[] secondsBetweenQuestions = [0.5f, 1f, 2f, 5f, 10f, 30f, 30f, 30f];

    /// <summary>
    /// Seconds until the next attempt after a failed request. Such attempts aren't counted, because the server begins no new tournament before
    /// the result is collected.
    /// </summary>
    private const float SECONDS_AFTER_FAILURE = 30f;

    private CompletedTournament? result;
    private bool isResultKnown;

    /// <summary>The contest whose ranking the player was looking at when its time was up.</summary>
    private Tournament? watched;

    /// <summary>Returns whether the result of a tournament waits for the player.</summary>
    public bool HasCompletedTournament() => result != null;

    /// <summary>Fills the result popup without opening it. Other popups wait until the prize is granted.</summary>
    internal async Task<PopUp?> RenderResult()
    {
        Popups popUps = Frame.Router.popUps;
        if (result is not { } ended
            || await popUps.FindAsync((ended.IsRace ? RACE_POPUP_ID : TOURNAMENT_POPUP_ID) + RESULT) is not TournamentResultPopup popup
            || popUps.OpenPopups.Contains(popup))
            return null;

        Func<TournamentLeaderboardRecord, Dictionary<string, object?>> describe = DescribeWith(ended.FindPrize, ended.VCMultipliersId);
        var board = new TournamentBoard([.. ended.Records.Select(describe)], describe(ended.OwnerRecord), ended.Records.Count, ended.Images);
        await popUps.TryWithLoader(() => popup.Render(Name(ended.Title, ended.IsRace), board, DescribePrize(ended)));
        popup.WhileOpen(popup.OnAvatarTapped, new AvatarTapHandler(popUps).AvatarTapped)
            .WhileOpen(popup.OnTableClicked, () => ShowTable(board, ended.IsRace).Forget($"Showing the final places of {LiveopsID}"));
        if (IsPresent(ended))
        {
            Report(ANALYTICS_POPUP_OPENED, source: HasSeenLiveopsPopup() ? "app_load" : "join_bucket", type: SUMMARY);
            popup.OnceClosed(() => Report(ANALYTICS_POPUP_CLOSED, source: "x_button"));
        }
        else
            Report(ended, ANALYTICS_RESULT_POPUP_OPENED);
        IDisposable hold = popUps.Hold();
        return popup.OnceClosed(() => Collect(ended, hold).Forget($"Granting the prize of {LiveopsID}"));
    }

    private async Task ShowTable(TournamentBoard board, bool isRace)
    {
        Popups popUps = Frame.Router.popUps;
        ContestTablePopup table = await popUps.FindOrThrow<ContestTablePopup>(TABLE_POPUP_ID);
        table.Dye(isRace ? "Race" : "Cup");
        await popUps.TryWithLoader(() => table.Render(board));
        table.WhileOpen(table.OnAvatarTapped, new AvatarTapHandler(popUps).AvatarTapped);
        await popUps.Open(table);
    }

    /// <summary>Returns whether the result belongs to the tournament that has just ended, so that its record is still loaded.</summary>
    private bool IsPresent(CompletedTournament ended) => Event is { } run && run.Id == ended.ID && run.StartDate == ended.StartTime;

    private Dictionary<string, object?> DescribePrize(CompletedTournament ended) => ended.Prize is { } prize
        ? PrizeManager.CreatePrizesDictionary([prize], Player.GetLevel(), ended.VCMultipliersId, setValue: true, includeGiftPrizes: true)
        : [];

    /// <summary>Asks the server for a result. The game goes on without it when it can't be read.</summary>
    private async Task LookForResult()
    {
        isResultKnown = false;
        try
        {
            result = Player.IsInTutorial ? null : await CompletedTournament.Fetch(Frame.Client, Frame.Catalog, LiveopsID);
            isResultKnown = true;
            if (result != null && IsPresent(result))
                Event!.Take(result.OwnerRecord);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Note($"The result of {LiveopsID} can't be read: {failure.Message}");
        }
    }

    /// <summary>Shows a result from an earlier session that couldn't be read when the game started.</summary>
    private async Task ShowLateResult()
    {
        while (!isResultKnown)
        {
            await Frame.Clock.Delay(SECONDS_AFTER_FAILURE, Frame.Router.UntilDestroyed);
            await LookForResult();
        }

        while (result != null)
        {
            await WaitForQuietBoard();
            if (await RenderResult() is { } popup)
            {
                await Open(popup);
                return;
            }

            // The other tournament's result is in the popup.
            await Frame.Clock.Delay(SECONDS_AFTER_FAILURE, Frame.Router.UntilDestroyed);
        }
    }

    /// <summary>Fetches the result when the tournament's time is up.</summary>
    private async Task Award()
    {
        Tournament? over = Event;
        await WaitForBoard();
        if (over == null || over != Event || !over.WasPlayerJoined())
            return;

        for (int answers = 0; answers < secondsBetweenQuestions.Length;)
        {
            await LookForResult();
            if (result != null || over != Event)
                break;
            await Frame.Clock.Delay(isResultKnown ? secondsBetweenQuestions[answers++] : SECONDS_AFTER_FAILURE, Frame.Router.UntilDestroyed);
        }

        // There is no result: for the server, the player was never on a board.
        if (result == null && over == Event)
            await Renew();
        else
        {
            RenderBadge();
            if (watched != over)
                return;

            await WaitForQuietBoard();
            await Open(await RenderResult());
        }
    }

    /// <summary>Grants the prize once, however the popup was closed.</summary>
    private async Task Collect(CompletedTournament ended, IDisposable hold)
    {
        if (result != ended)
        {
            hold.Dispose();
            return;
        }

        result = null;
        try
        {
            if (ended is { IsRace: true, Prize: not null })
                await ShowGift(ended);
            Frame.UiEvents.AddBlocker(this);
            Dictionary<string, long> bankWhenPaid = Player.virtualCurrency;
            TellServer(ended).Forget($"Reporting that the prize of {LiveopsID} is collected");
            if (ended.Prize is { } prize)
                await Grant(prize, ended);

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

        if (ended.OwnerRecord.rank <= TOP_RANK_LIMIT)
        {
            Tell(new Moment(
                ended.IsRace ? EventType.WinRace : EventType.WinTournament, new() { ["preemptivePromotionId"] = ended.OwnerRecord.rank }));
        }

        // The next tournament may have waited for this one to be collected.
        await Renew();
    }

    /// <summary>Grants the prize. A failure is only reported, so that the next tournament can begin.</summary>
    private async Task Grant(CatalogItem prize, CompletedTournament ended)
    {
        try
        {
            await Frame.Prizes.GrantPrizes(
                prize, ended.VCMultipliersId, ended.IsRace ? RewardGainSource.Race : RewardGainSource.Tournament,
                source: ended.IsRace ? "race" : "tournament", sourceId: FindSourceId(ended));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Report($"Giving the prize of {LiveopsID}", failure);
        }
    }

    /// <summary>Shows the prize of a race in a box, which is finer for the first places. The prize is granted when the box is closed.</summary>
    private Task ShowGift(CompletedTournament race) => Frame.Prizes.ShowGift(
        DescribePrize(race),
        race.OwnerRecord.rank switch
        {
            1 => GiftPopup.GiftEnum.FourthGift,
            2 => GiftPopup.GiftEnum.ThirdGift,
            3 => GiftPopup.GiftEnum.SecondGift,
            _ => GiftPopup.GiftEnum.FirstGift,
        });

    /// <summary>Reports the claim to the server. If the server refuses, the player gets the server's balances.</summary>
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
