using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>One guess after the other, until she goes home or has won everything.</summary>
public sealed partial class GuessingGameManager
{
    /// <summary>The player has seen what was drawn last.</summary>
    private bool isGuessed;

    /// <summary>What she has chosen last: a coin that is turned over isn't called again.</summary>
    private int choice;

    private async Task PlayToEnd(Tolvik.GuessingGame match)
    {
        try
        {
            await Explain();
            GuessingState move = GuessingState.GetNextTurn;
            while (await PopUps.WithLoader(match.GetNextTurn(move), GRACE_SECONDS) is { } outcome)
            {
                bool needsGuess = move == GuessingState.GetNextTurn || Canvas.board.AsksAgain;
                if (!await Guess(match, outcome, needsGuess))
                {
                    if (await OfferRetry(match) is not { } retry)
                    {
                        end = End.LosesAll;
                        break;
                    }

                    move = retry;
                    continue;
                }

                if (match.IsOnLastLevel)
                {
                    await Win(match);
                    break;
                }

                move = GuessingState.GetNextTurn;
            }
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Report($"A guess in {gameId}", failure);
            end = End.Fails;
        }

        await Leave($"{end}");
    }

    /// <summary>True when it was right.</summary>
    private async Task<bool> Guess(Tolvik.GuessingGame match, Choice outcome, bool needsGuess)
    {
        isGuessed = false;
        Ombrix.GuessingGame board = Canvas.board;
        if (needsGuess)
        {
            Report("mission_started");
            await board.Prepare(Describe(match.FindPrize(match.CurrentLevel)), match.CurrentLevel.milestone == Level.EXTRA_CUP);
            Canvas.controls.IsInteractable = true;
            try
            {
                choice = await board.Pick();
            }
            finally
            {
                Canvas.controls.IsInteractable = false;
            }
        }

        isGuessed = true;
        Report("user_clicked_choice", outcome);
        if (!outcome.IsWin())
        {
            await board.ShowLoss(choice);
            return false;
        }

        GuessedPrize prize = Describe(match.FindPrize(outcome));
        await Canvas.Take(await board.ShowWin(choice, prize), prize);
        await Canvas.GoOn();
        Report("mission_ended", outcome);
        return true;
    }

    /// <summary>Everybody on the stage is glad with her.</summary>
    private async Task Win(Tolvik.GuessingGame match)
    {
        end = End.Wins;
        Player.UpdateMission(MISSION_WIN_GUESSING, 1, 0);
        Report("grand_prize_collected", game!.NextBank, []);
        await Canvas.Celebrate(Describe(match.GrandPrize));
    }

    /// <summary>How she guesses once more, or nothing when she gives up.</summary>
    private async Task<GuessingState?> OfferRetry(Tolvik.GuessingGame match)
    {
        Level level = match.CurrentLevel;
        if (await Canvas.FindLosePopup() is not { } popup || !level.retry_with_vc.TryGetValue(Player.GEMS, out long price))
            return null;

        GuessingState? retry = null;
        bool isWatching = false;
        Dictionary<string, object?> atStake =
            PrizeManager.CreatePrizesDictionary(match.CurrentBank, Player.GetLevel(), Table, setValue: true, includeGiftPrizes: true);
        while (true)
        {
            popup.Render(atStake, Player.GEMS, price, level.retry_with_ad, Player.GetGems());
            popup.WhileOpen(popup.OnBuy, Buy).WhileOpen(popup.OnWatchAd, () => Watch().Forget("Reading a postcard"))
                .WhileOpen(Player.OnGemsChanged, () => popup.gems.SetValue(Player.GetGems(), 0));
            Report("loose_popup_popped");
            await Canvas.Ask(popup);
            if (retry != null)
            {
                Report("back_to_game");
                return retry;
            }

            Report("loose_it_all_clicked");
            Report("are_you_sure_popup_popped");
            if (await Canvas.ConfirmLeaving(isLoseItAll: true))
                return null;

            Report("cancel_click");
        }

        void Buy()
        {
            if (retry != null || isWatching)
                return;

            Report("paid_to_stay");
            long missing = price - Player.GetGems();
            if (missing > 0)
            {
                tell(new Moment(EventType.OutOfGems, new() { [Player.GEMS] = missing }));
                return;
            }

            retry = GuessingState.RetryWithVC;
            Player.ReduceVirtualCurrency(level.retry_with_vc);
            Frame.Router.topPanel.gems.DecreaseValue(price, 1);
            popup.Close();
        }

        async Task Watch()
        {
            if (retry != null || isWatching)
                return;

            Report("watch_ad");
            isWatching = true;
            try
            {
                if (await ads.WatchAd(PrizeSource.GuessingGame, "", Json.Write(level.retry_with_vc)))
                {
                    retry = GuessingState.RetryWithAd;
                    popup.Close();
                }
            }
            finally
            {
                isWatching = false;
            }
        }
    }

    private async Task Explain()
    {
        Report("info_popup_popped");
        await Canvas.Explain(game!.Config.levels.Count, () => links.ShowOdds(Frame.Client, Canvas.popUps));
        Report("info_popup_closed");
    }

    private async Task AskToLeave()
    {
        Report("quit_button_clicked");
        Report("are_you_sure_popup_popped");
        if (await Canvas.ConfirmLeaving(isLoseItAll: false))
            await Leave("backButton");
        else
            Report("cancel_click");
    }
}
