using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The turns: the player digs at one place after the other.</summary>
internal sealed partial class FortuneChaseManager
{
    private async Task Dig(int place)
    {
        if (!CanPlayOn)
        {
            await TellIfEmpty();
            return;
        }

        Canvas.Lock(true);
        try
        {
            await Look(place);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Report($"Looking for a treasure in {look.Board}", failure);
            isInDoubt = true;
        }

        if (isWon || isInDoubt)
        {
            await Leave(isWon ? "finish" : "error", hasFailed: !isWon);
            return;
        }

        Canvas.Lock(false);
        await TellIfEmpty();
    }

    private async Task Look(int place)
    {
        Choice outcome = game.NextPrize!;
        bool isWin = outcome.IsWin(), isLast = isWin && game.IsOnLastLevel;
        CatalogItem found = game.FindPrize(outcome);
        Dictionary<string, object?> prize = Describe(found);
        long price = Price;
        Player.ReduceVirtualCurrency(game.CurrentLevel.retry_with_vc);
        state.Dig($"{place + 1}", isWin);
        Report("dig", [("result", outcome.choice_type), ("dig_reward", isWin || prize.Count == 0 ? null : DescribeReward(found))]);
        if (isWin)
        {
            string? tokens = Frame.MarketTokens.Report(found.GetVcsPrizes(Table, Player.GetLevel(), 1), run.GameType, run.Id);
            Report("mission_completed", [("result", outcome.choice_type), ("mes_reward", tokens)]);
        }

        Task telling = isLast ? game.Quit(isCompleted: true) : game.GetNextTurn(isWin ? GuessingState.GetNextTurn : GuessingState.RetryWithVC);
        await (isWin || prize.Count > 0 ? Canvas.Find(place, prize, price) : Canvas.FindNothing(place, price, CanPlayOn));
        if (!isWin)
            Report("back_to_game");
        await Frame.Router.popUps.WithLoader(() => telling, GRACE_SECONDS);
        if (!isWin)
        {
            // Only one place is left, so it must hold the treasure. Otherwise server and game disagree.
            if (game.NextPrize?.IsWin() == false && game.CurrentLevel.choices.Count == state.RetryCount + 1)
                Report("Retry_count_mismatch_detected_between_server_and_client");
            return;
        }

        if (isLast)
        {
            isWon = true;
            manager.Keep(game.GrandPrize, Table, BankAtStart);
            Report("grand_prize_collected");
            Report("grand_prize_collected", isGrandPrize: true);
            state.NextLevel();
            await Canvas.Celebrate();
            return;
        }

        state.NextLevel();
        TreasureField next = await DrawField(isNew: true);
        await Canvas.WaitForNextLevel();

        // Each further level is reported twice, when it comes into view and when the player can dig.
        Report("mission_started");
        await Canvas.GoDown(next);
        Report("mission_started");
    }

    /// <param name="isGrandPrize">The report is about the grand prize, which counts as one more level.</param>
    private void Report(string name, IReadOnlyList<(string Key, object? Value)>? details = null, bool isGrandPrize = false)
    {
        int level = game.CurrentLevelIndex + (isGrandPrize ? 1 : 0), levels = game.Config.levels.Count;
        CatalogItem prize = isGrandPrize ? game.GrandPrize : game.FindPrize(game.CurrentLevel);
        Reports.Send(FortuneChaseEventsManager.TABLE, name,
        [
            .. details ?? [], ("mission", Json.Write(new { current = level, max = levels })), ("version", game.Config.id),
            ("holes", Json.Write(new { current = state.SelectedXs.Count, max = game.CurrentLevel.choices.Count })),
            ("mission_reward", DescribeReward(prize)),
            ("total_index_missions", levels), ("current_index_mission", level + 1), .. manager.DescribeRun(),
        ]);
    }

    private string DescribeReward(CatalogItem prize) =>
        RewardsJson.ConvertToRewardsJson(Frame.Catalog.ItemRewardsForAnalytics(prize, Table, Player.GetLevel(), 1));
}
