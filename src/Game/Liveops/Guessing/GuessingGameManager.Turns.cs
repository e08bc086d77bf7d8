using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The turns: one guess after the other, until the player goes home or has won everything.</summary>
public sealed partial class GuessingGameManager
{
    /// <summary>Seconds until the clouds are gone, and the player has had a first look.</summary>
    private const float SECONDS_TO_ARRIVE = 1f;

    /// <summary>The player's last choice. It is kept for a retry that needs no new choice, such as turning the coin over.</summary>
    private int choice;

    private async Task PlayToEnd(Tolvik.GuessingGame match)
    {
        try
        {
            await Frame.Clock.Delay(SECONDS_TO_ARRIVE, Canvas.UntilDestroyed);
            GuessingState move = GuessingState.GetNextTurn;
            while (!match.IsCompleted)
            {
                // The result is requested only after the guess. Otherwise a manipulated game could go home before a wrong one.
                bool isRetry = move != GuessingState.GetNextTurn;
                if (!isRetry)
                    await Guess(match, canLeave: true);
                if (await PopUps.WithLoader(match.GetNextTurn(move), GRACE_SECONDS) is not { } outcome)
                    break;

                // The other guess is already paid at this point, so the player can't leave before making it.
                if (isRetry && Canvas.board.AsksAgain)
                    await Guess(match, canLeave: false);
                if (!await Show(match, outcome))
                {
                    if (!match.CurrentLevel.CanBeGuessedAgain())
                        break;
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

                match.GoOn();
                move = GuessingState.GetNextTurn;
            }
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Report($"Guessing in {gameId}", failure);
            end = End.Fails;
        }

        await Leave($"{end}", hasFailed: end == End.Fails);
    }

    private async Task Guess(Tolvik.GuessingGame match, bool canLeave)
    {
        // Another guess belongs to the same level, and isn't reported as a new one.
        if (canLeave)
            Report("mission_started");
        await Canvas.board.Prepare(
            match.CurrentLevel.choices.ConvertAll(shown => new ShownChoice(shown.IsWin(), Describe(match.FindPrize(shown)))),
            match.CurrentLevelIndex + 1);
        Canvas.backButton.IsInteractable = canLeave;
        Canvas.controls.IsInteractable = true;
        try
        {
            choice = await Canvas.board.Pick();
        }
        finally
        {
            Canvas.controls.IsInteractable = Canvas.backButton.IsInteractable = false;
        }
    }

    private async Task<bool> Show(Tolvik.GuessingGame match, Choice outcome)
    {
        Ombrix.GuessingGame board = Canvas.board;
        Report("user_clicked_choice", outcome);
        Dictionary<string, object?> prize = Describe(match.FindPrize(outcome));
        if (!outcome.IsWin())
        {
            Component found = await board.ShowLoss(choice, prize);
            if (prize.Count > 0)
                await Canvas.Take(found, prize);
            return false;
        }

        await Canvas.Take(await board.ShowWin(choice, prize), prize);
        await Canvas.GoOn();
        Report("mission_ended", outcome);
        return true;
    }

    /// <summary>Celebrates that all guesses were right, and shows the grand prize.</summary>
    private async Task Win(Tolvik.GuessingGame match)
    {
        end = End.Wins;
        Player.UpdateMission(MISSION_WIN_GUESSING, 1, 0);
        Report("grand_prize_collected", game!.NextBank, []);
        await Canvas.Celebrate(Describe(match.GrandPrize));
    }

    /// <summary>Offers another guess after a wrong one. Null when the player gives up.</summary>
    private async Task<GuessingState?> OfferRetry(Tolvik.GuessingGame match)
    {
        Level level = match.CurrentLevel;
        if (await Canvas.FindLosePopup() is not { } popup)
            return null;

        GuessingState? retry = null;
        bool isWatching = false;
        Dictionary<string, object?> atStake =
            PrizeManager.CreatePrizesDictionary(match.NextBank, Player.GetLevel(), Table, setValue: true, includeGiftPrizes: true);
        while (true)
        {
            popup.Render(atStake, level.retry_with_vc, level.retry_with_ad, Player.GetGems());
            ShowPost();
            popup.WhileOpen(popup.OnBuy, Buy).WhileOpen(popup.OnWatchAd, () => Watch().Forget("Showing an ad for another guess"))
                .WhileOpen(Player.OnGemsChanged, () => popup.gems.SetValue(Player.GetGems(), 0))
                .OnceClosed(() => ads.OnHasAdChanged -= ShowPost);
            ads.OnHasAdChanged += ShowPost;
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

        void ShowPost() => popup.watchAd.Label!.Text = ads.HasAd ? "Read a postcard" : IAdsManager.NOTHING_YET;

        void Buy()
        {
            if (retry != null || isWatching)
                return;

            Report("paid_to_stay");
            foreach ((string code, long price) in level.retry_with_vc)
            {
                long missing = price - Player.GetCurrency(code);
                if (missing <= 0)
                    continue;

                if (OutOf.TryGetValue(code, out EventType moment))
                    tell(new Moment(moment, new() { [code] = missing }, ClosesPopups: true));
                return;
            }

            retry = GuessingState.RetryWithVC;
            Player.ReduceVirtualCurrency(level.retry_with_vc);
            Frame.Router.topPanel.gems.DecreaseValue(level.retry_with_vc.GetValueOrDefault(Currencies.GEMS), 1);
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
                ShowPost();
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
