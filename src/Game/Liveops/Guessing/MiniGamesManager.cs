using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Plays the games that tickets among the player's prizes open. The prizes after the ticket are granted even when the game fails.</summary>
public sealed class MiniGamesManager : IBundleItemOwner, ITellsMoments, IFeature
{
    public const string TICKET = "MiniGameTicket";

    private readonly EventFrame frame;
    private readonly MissedPrizes missed;
    private readonly Dictionary<string, GuessingGameManager> miniGames;
    private bool isPlaying;

    public MiniGamesManager(EventFrame frame, AdsManager ads, ILinks links, MissedPrizes missed)
    {
        (this.frame, this.missed) = (frame, missed);
        miniGames = new GuessingGameManager[]
        {
            new(frame, ads, links, "guessing", "Minigame-GuessingGame", "topHat", Tell),
            new(frame, ads, links, "flipacoin", "Minigame-FlipACoin", "sunny", Tell),
        }.ToDictionary(game => game.GameType);
        frame.Prizes.AddOwner(TICKET, this);
    }

    public event Action<Moment>? OnMoment;

    /// <summary>Raised when a ticket's game is over, and its prizes are granted.</summary>
    public event Action? OnCompletion;

    /// <summary>The player is in one of the games, or on the way there.</summary>
    public bool IsInScene => miniGames.Values.Any(game => game.IsRunning);

    public void OnSceneLoaded(Router router)
    {
        foreach (GuessingGameManager game in miniGames.Values)
            router.transitions.transitionCanvasContainer.AddClouds(game.Picture, game.SceneId);
        missed.TellAtStart(router, WaitingSources.GUESSING, GuessingLeftLayout.ID, RewardGainSource.None, GuessingGameManager.SOURCE);
    }

    /// <summary>
    /// Ends when the ticket's game is over. Nobody waits for the game of a ticket that the player has got in another scene, during a turn, or as the
    /// prize of such a game: it begins when they are back on the board.
    /// </summary>
    public Task Receive(IBundleItem item, PrizeOccasion occasion)
    {
        if (!isPlaying && frame.Router.transitions.IsGameSceneActive() && !frame.Router.board.IsTurnInProgress)
            return Play(item, occasion);

        PlayLater(item, occasion).Forget($"Waiting with the game of {item.ItemId}");
        return Task.CompletedTask;
    }

    private async Task PlayLater(IBundleItem item, PrizeOccasion occasion)
    {
        Router router = frame.Router;
        await frame.Clock.WaitWhile(() => isPlaying || frame.UiEvents.IsBlocked || !router.IsQuiet, router.UntilDestroyed);
        await Play(item, occasion);
    }

    private async Task Play(IBundleItem item, PrizeOccasion occasion)
    {
        isPlaying = true;

        // No turn may start before the player has left the board. The prizes of a turn hold the next one back themselves.
        frame.UiEvents.AddBlocker(this);
        if (frame.Router.board.IsBetweenTurns)
            frame.AutoPlay.StopAutoPlay();
        try
        {
            if (item is not MiniGameTicket { GameId: { } id, MiniGameType: { } type } || !miniGames.TryGetValue(type, out GuessingGameManager? game))
                throw new InvalidOperationException($"{item.ItemId} opens no game");

            await frame.Router.popUps.CloseAllOpenPopups();
            await game.Play(id, occasion.GainSource);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            frame.Host.Report("A ticket's game can't be played", failure);
        }
        finally
        {
            frame.UiEvents.RemoveBlocker(this);
            isPlaying = false;
        }

        OnCompletion.Raise();
    }

    private void Tell(Moment moment) => OnMoment.Raise(moment);
}
