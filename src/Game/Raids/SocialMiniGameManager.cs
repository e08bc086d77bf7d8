using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Runs one raid: opens its screen, plays it, and brings the player back with the prizes, even after a failure.</summary>
internal sealed class SocialMiniGameManager(
    Raid found, RaidTerms terms, SocialGames socialGames, Player player, TurnManager turns, PlayerActionObserver actions,
    PrizeManager prizes, FacebookManager facebook, Router router, MiniGamesCanvas canvas, GameHost host)
{
    private const float LOADER_GRACE_SECONDS = 0.5f;

    /// <summary>The number of opponents to try before the player returns to the board.</summary>
    private const int TARGETS = 3;

    private readonly TaskCompletionSource isComplete = new();
    private readonly Turnstile changes = new();
    private Raid raid = found;
    private MiniGame screen = null!;

    /// <summary>Whether the server may have paid coins that the game doesn't know of. The balances are then read again.</summary>
    private bool isUnsure;

    /// <summary>Raised when the raid is over, while the player is still on its screen.</summary>
    public event Action? OnComplete;

    /// <summary>Plays the raid. Returns the one that was played in the end, as the player may have changed the opponent.</summary>
    public async Task<Raid> Run()
    {
        Dictionary<string, long> bank = player.virtualCurrency;
        try
        {
            await Open();
            await isComplete.Task;
            await Complete();
        }
        catch (Exception failure) when (canvas.Exists())
        {
            host.Report($"{raid.Id} has ended early", failure);
            await router.popUps.WithLoader(() => Tell(raid.GiveUp), LOADER_GRACE_SECONDS);
            isUnsure = true;
        }

        await GoBack();
        if (isUnsure || raid.IsUnsure)
            turns.SettleSoon();
        else
            await prizes.CheckBank(bank);
        return raid;
    }

    private async Task Open()
    {
        await canvas.Cover();
        screen = await canvas.Put(raid is StealGames ? "stealMiniGame" : "attackMiniGame", router.popUps);
        screen.OnComplete.Add(() => isComplete.TrySetResult());
        screen.OnMatchRefresh.Add(opponentId => Change(opponentId).Forget("Going to another opponent"));
        screen.UntilDestroyed.Register(() => isComplete.TrySetCanceled());
        if (screen is AttackMiniGame attack)
        {
            ShowChoice(attack);
            attack.topPanel.OnFaceBookClick.Add(() => ConnectFacebook(attack).Forget("Connecting Facebook during an attack"));
        }

        await router.popUps.WithLoader(Visit, LOADER_GRACE_SECONDS);
        if (raid is not TutorialStealGame)
            raid.Report(raid is StealGames ? "steal_start" : "attack_start");
        await canvas.Uncover();
    }

    private void ShowChoice(AttackMiniGame attack) =>
        attack.topPanel.Render(((AttackGames)raid).friendsList.Count > 0, player.friendsInfo.Count > 0, facebook.CanConnect);

    /// <summary>Starts the raid behind the clouds. If nothing on the island can be attacked, another opponent is tried.</summary>
    private async Task Visit()
    {
        for (int target = 1; raid is AttackGames { IsAvailable: false }; target++)
        {
            if (target == TARGETS)
                throw new InvalidOperationException("There is no opponent to attack.");
            await Find("");
        }

        raid.OnMatchTerminate += ShowRenewal;
        await raid.Start(terms);
        await screen.RenderUI(raid);
    }

    /// <summary>Finds the opponent with this id. If the id is empty or they can't be raided, the server chooses another one.</summary>
    private async Task Find(string opponentId)
    {
        AttackSource source = ((AttackGames)raid).Source;
        Raid? next = null;
        try
        {
            next = opponentId == "" ? null : await socialGames.GetById(raid.Id, opponentId);
        }
        catch (Exception failure) when (canvas.Exists())
        {
            host.Note($"{opponentId} can't be raided: {failure.Message}");
        }

        raid = next ?? await socialGames.GetById(raid.Id);
        ((AttackGames)raid).Source = source;
    }

    /// <summary>Connecting brings new friends, so the list of targets is read again.</summary>
    private async Task ConnectFacebook(AttackMiniGame attack)
    {
        raid.Report("facebook_clicked");
        if (await facebook.Connect() != FacebookConnection.linked)
            return;

        ShowChoice(attack);
        await Change("");
    }

    private async Task Change(string opponentId)
    {
        // The player can choose again while the clouds still open. Nothing on the screen can be pressed then until the next opponent is there.
        await changes.Enter(screen.UntilDestroyed);
        try
        {
            if (isComplete.Task.IsCompleted)
                return;

            await canvas.Cover();
            await router.popUps.WithLoader(() => Change(raid, opponentId), LOADER_GRACE_SECONDS);
            await canvas.Uncover();
        }
        catch (Exception failure)
        {
            isComplete.TrySetException(failure);
        }
        finally
        {
            changes.Leave();
        }
    }

    private async Task Change(Raid old, string opponentId)
    {
        isUnsure |= old.IsUnsure;
        await Task.WhenAll(Tell(old.QuitGame), Find(opponentId));
        await Visit();
    }

    /// <summary>Tells the server that a raid is over. A failure doesn't matter, because the server can do without this call.</summary>
    private async Task Tell(Func<Task> end)
    {
        try
        {
            await end();
        }
        catch (Exception failure) when (canvas.Exists())
        {
            host.Note($"Telling the server the end of a raid has failed: {failure.Message}");
        }
    }

    /// <summary>Ends the raid after the player has seen its result.</summary>
    private async Task Complete()
    {
        OnComplete.Raise();

        // For a steal, this answer says which events count it; for an attack, the shot's answer has said so already.
        bool isSteal = raid is StealGames;
        if (isSteal)
        {
            await router.popUps.WithLoader(raid.QuitGame, LOADER_GRACE_SECONDS);
        }
        else
        {
            raid.Report("attack_end");
            Tell(raid.QuitGame).Forget("Closing an attack");
        }

        // The server doesn't pay for a raid whose turn it doesn't know.
        isUnsure |= raid.GetPrize() > 0 && !raid.IsCounted;
        if (raid.IsCounted)
            actions.DispatchAction(new PlayerActionData(isSteal ? PlayerActionType.STEAL : PlayerActionType.ATTACK, terms.Bet));
        if (!terms.IsLiteMode)
            await router.popUps.ActivatePopupsFromEvent(isSteal ? EventType.StealEnd : EventType.AttackEnd, null, "");
    }

    private async Task GoBack()
    {
        await canvas.Cover();
        canvas.Clear();
        long coins = raid.Coins;
        player.GiveCoins(coins);
        Task flight = coins > 0 ? router.prizeGranter.GrantPrize(new Dictionary<string, long> { [Currencies.COINS] = coins }) : Task.CompletedTask;
        await Task.WhenAll(canvas.Uncover(), flight);
    }

    private void ShowRenewal(Task renewal) =>
        router.popUps.WithLoader(() => renewal, LOADER_GRACE_SECONDS).Forget("Waiting for a new match");
}
