using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The turns: what a throw costs, where it leads, and which prizes it brings.</summary>
public sealed partial class DiceSceneManager
{
    private const string PRIZE_POPUP_ID = "diceEventPrizePopup", GRAND_PRIZE_POPUP_ID = "diceEventGrandPrizePopup";

    /// <summary>Seconds before and after the popup with a milestone's prizes, and after the last milestone.</summary>
    private const float BEFORE_POPUP = 0.5f, AFTER_POPUP = 0.3f, ALL_GOALS_SECONDS = 1.5f;

    /// <summary>Called when the dice button is pressed, or auto-play starts.</summary>
    private void Roll() => RollWhileWanted().Forget("Throwing the dice");

    private async Task RollWhileWanted()
    {
        if (isTurnInProgress || isOver || !Canvas.spinButton.isInteractable)
            return;

        do
        {
            if (HasEnded)
                UseUpThrows();
            if (Throws < Bet.value)
            {
                Canvas.TurnAutoPlayOff();
                await AnswerPress();
                return;
            }

            await PlayTurn(Bet.value);
            if (isOver || !Canvas.Exists())
                return;

            if (Canvas.WantsToLeave)
            {
                if (!await GoBack())
                    Canvas.Stay();
                return;
            }

            if (Throws < Bet.value)
            {
                Canvas.TurnAutoPlayOff();
                OfferThrows();
            }
        }
        while (Canvas.spinButton.IsAutoPlayOn);
    }

    /// <summary>The dice were pressed without enough throws.</summary>
    private async Task AnswerPress()
    {
        int before = Bet.value;
        await AnswerShortage(
            () => dice.OfferMore(OutOfThrows, Bet.value), Bet, () => Throws, DiceEvent.CURRENCY_ID, dice.Event!.SourceOfTools);
        if (Bet.value != before && Canvas.Exists())
            ShowTiles(withPulse: true);
    }

    /// <summary>After the event's end there are no more throws to get, so the last ones are played with a smaller bet.</summary>
    private void UseUpThrows()
    {
        if (Throws >= Bet.value)
            return;

        Bet.Lower(Throws);
        ShowTiles(withPulse: true);
    }

    private async Task PlayTurn(int bet)
    {
        isTurnInProgress = Frame.Host.App.KeepsScreenOn = true;
        Canvas.SetBusy(true);
        bool isCompleted = false, wasGolden = run.IsGoldenBoard;
        try
        {
            isCompleted = await Throw(bet);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Report("Throwing the dice", failure);
            isCompleted = await BeginAnew();
        }
        finally
        {
            isTurnInProgress = Frame.Host.App.KeepsScreenOn = false;
            if (Canvas.Exists())
                Canvas.SetBusy(isCompleted);
        }

        if (!isCompleted)
            return;

        isOver = true;
        Canvas.TurnAutoPlayOff();

        // A completed board has turned golden. Otherwise the server has failed.
        await Leave("boardCompleted", hasFailed: run.IsGoldenBoard == wasGolden);
    }

    /// <summary>True when the board is completed.</summary>
    private async Task<bool> Throw(int bet)
    {
        Player.ReduceVirtualCurrency(new Dictionary<string, long> { [DiceEvent.CURRENCY_ID] = bet });
        Canvas.tokensCounter.SetValue(Throws, 0);
        Task pickUp = Canvas.gamePlay.dice.PickUp();
        DiceRollResult result = await run.RollDice(bet);
        await pickUp;

        Dictionary<string, long> prizes = [];
        Dictionary<string, object?> won = [];
        foreach ((CatalogItem item, int factor) in result.Reward == null ? [] : Frame.Catalog.Unwrap(Frame.Catalog.GetValidPrize(result.Reward), bet))
        {
            dice.PrizesToGrant.Add(item, run.VCMultipliersId, factor);
            foreach ((string code, long amount) in item.GetVcsPrizes(run.VCMultipliersId, Player.GetLevel(), factor))
                prizes[code] = prizes.GetValueOrDefault(code) + amount;
            foreach ((string kind, object? part) in Frame.Catalog.ResolvePrizesWithGift(item, run.VCMultipliersId, Player.GetLevel()))
                won.TryAdd(kind, part);
        }
        dice.SendRoll(bet, result.Reward == null ? [] : Frame.Catalog.ItemRewardsForAnalytics(
            Frame.Catalog.GetValidPrize(result.Reward), run.VCMultipliersId, Player.GetLevel(), bet));

        await Canvas.gamePlay.Throw(result.Steps, Canvas.Speed);
        await Canvas.gamePlay.Jump(result.Steps, Canvas.Speed);
        Canvas.prizeGranter.KeepItems(won, prizes, Canvas.gamePlay.player.Transform).Forget("Showing a pack that was won");
        await Take(prizes);
        run.OnRollComplete(result.BoardCompleted);
        if (result.BoardCompleted)
        {
            await ShowGrandPrize();
            return true;
        }

        // After hours away the game starts anew, which ends the visit in the middle of a throw.
        if (run.DiceMiniGame != null)
            ShowTiles(withPulse: false);
        return false;
    }

    /// <summary>Credits throws and berries at once. All other prizes are kept in the basket.</summary>
    private async Task Take(IReadOnlyDictionary<string, long> prizes)
    {
        ShowContent();
        if (prizes.Count == 0)
            return;

        long berries = prizes.GetValueOrDefault(Currencies.DICE_BERRIES);
        Player.AddVirtualCurrency(prizes.Where(prize => prize.Key is DiceEvent.CURRENCY_ID or Currencies.DICE_BERRIES).ToDictionary());
        await Canvas.GrantPrizes(prizes.Where(prize => prize.Key != Currencies.DICE_BERRIES).ToDictionary());
        Canvas.tokensCounter.SetValue(Throws, 0);
        if (berries > 0)
            await FillBar((int)Math.Min(berries, int.MaxValue));
    }

    private void ShowContent() => Canvas.prizeGranter.ShowContent(
        PrizeManager.CreatePrizesDictionary(dice.PrizesToGrant, Player.GetLevel(), setValue: true, includeGiftPrizes: false));

    private async Task FillBar(int berries)
    {
        string? table = run.EventSceneGae.VCMultipliersId;
        List<CatalogItem> prizes = Unwrap(await bar!.GrantGaeForBank(renewBar: true, berries));
        if (prizes.Count == 0)
            return;

        // The prizes are kept before the popup opens, so that they aren't lost if it fails.
        bool isLast = bar.AreAllMissionsCompleted();
        List<CatalogItem> paid = isLast ? [.. prizes, .. Unwrap([Frame.Catalog.GetValidPrize(run.GrandPrize)])] : prizes;
        dice.PrizesToGrant.Add(paid, table, bet: 1);
        ShowContent();
        Player.AddVirtualCurrency(
            PrizeManager.CountCurrencies(paid, Player.GetLevel(), table).Where(prize => prize.Key == DiceEvent.CURRENCY_ID).ToDictionary());
        if (isLast)
            Canvas.TurnAutoPlayOff();

        Canvas.gamePlay.Celebrate();
        Canvas.milestones.UpdateMission(isLast ? run.SceneMissions.Count : run.EventSceneGae.CurrentMissionIndex);
        await ShowGoalPrizes(prizes, table, PrizeManager.CountCurrencies(prizes, Player.GetLevel(), table));
        if (isLast)
        {
            dice.SendCompleted();
            await Frame.Clock.Delay(ALL_GOALS_SECONDS, Canvas.UntilDestroyed);
        }
    }

    /// <summary>Gifts are opened in the scene, because they may hold throws.</summary>
    private List<CatalogItem> Unwrap(IEnumerable<CatalogItem> prizes) =>
        [.. prizes.SelectMany(prize => Frame.Catalog.Unwrap(prize, bet: 1)).Select(part => part.Item)];

    private async Task ShowGoalPrizes(List<CatalogItem> prizes, string? table, IReadOnlyDictionary<string, long> amounts)
    {
        Popups popups = Frame.Router.popUps;
        if (await popups.FindAsync(PRIZE_POPUP_ID) is not DiceEventPrizePopup popup)
            return;

        Dictionary<string, object?> shown =
            PrizeManager.CreatePrizesDictionary(prizes, Player.GetLevel(), table, setValue: true, includeGiftPrizes: true);
        await popup.Render(shown, "Milestone Rewards!", showLogo: false, showHintText: true);
        await popup.ShowPictures(Images);
        await Frame.Clock.Delay(BEFORE_POPUP, Canvas.UntilDestroyed);
        await popups.OpenAndBlockUntilDeactivated(popup);
        dice.SendGoalPrizes(PrizeManager.CreatePrizeAnalyticsDict(shown, includeGiftPrizes: false));

        await Canvas.GrantPrizes(amounts);
        await Frame.Clock.Delay(AFTER_POPUP, Canvas.UntilDestroyed);
    }

    private async Task ShowGrandPrize()
    {
        Popups popups = Frame.Router.popUps;
        if (await popups.FindAsync(GRAND_PRIZE_POPUP_ID) is not DiceEventGrandPrizePopup popup)
            return;

        await popup.Render(
            PrizeManager.CreatePrizeDictionary(DescribePrize(run.GrandPrize), setValue: true, includeGiftPrizes: true),
            "Grand Prize", showRibbon: true, showConfetty: false);
        await popup.ShowPictures(Images);
        await popups.OpenAndBlockUntilDeactivated(popup);
    }

    /// <summary>
    /// Reloads the board and the balances after a failed throw, which the server may have counted or not. True when the visit can't
    /// go on.
    /// </summary>
    private async Task<bool> BeginAnew()
    {
        Canvas.TurnAutoPlayOff();
        bool wasGolden = run.IsGoldenBoard;
        try
        {
            await Player.LoadVirtualCurrencies();
            Follow(await run.CreateDiceMiniGame());
            if (run.IsGoldenBoard != wasGolden)
                return true;

            await ShowBar();
            Canvas.gamePlay.Put(run.DiceMiniGame!.CurrentLocation);
            ShowTiles(withPulse: false);
            Canvas.tokensCounter.SetValue(Throws, 0);
            return false;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Report("Restarting the picnic after a failed throw", failure);
            return true;
        }
    }
}
