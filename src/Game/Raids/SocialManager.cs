using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Creates the raids that lie on pillars, and plays them when the character gets there.</summary>
internal sealed class SocialManager(
    Client client, Player player, Characters characters, Managers managers, TurnManager turns, PlayerActionObserver actions,
    PrizeManager prizes, FacebookManager facebook, Revenge revenge, GameHost host)
    : IFeature, IBucketItemProvider, ITellsMoments
{
    private const string NOT_NOW_POPUP = "emptyPopup";
    private const float LOADER_GRACE_SECONDS = 0.5f;

    private readonly SocialGames socialGames = new(client, player);
    private Router router = null!;
    private MiniGamesCanvas canvas = null!;

    /// <summary>Raised with "Attack" or "Steal" when the player leaves for a raid.</summary>
    public event Action<string>? OnSocialGameEnter;

    /// <summary>Raised when the player is back on the board.</summary>
    public event Action? OnSocialGameExit;

    /// <summary>Raised when the raid is over, while the player is still on its screen.</summary>
    public event Action<MiniGameType>? OnMiniGameComplete;
    public event Action<Moment>? OnMoment;

    /// <summary>True from leaving the board until the player is back.</summary>
    public bool SocialGameActive { get; private set; }

    /// <summary>A booster's factor for the coins of steals; 1 without a booster. A raid keeps the factor with which it started.</summary>
    public int StealMultiplier { get; private set; } = 1;
    public bool AreStealsBoosted => StealMultiplier > 1;

    public IReadOnlyList<string> ItemTypes => ["Social"];

    /// <summary>
    /// If no opponent is found, the pillar stays empty. Using the next outcome instead would put the game out of step with the server.
    /// </summary>
    public async Task<IBucketItem> GetById(string id)
    {
        try
        {
            return new PlayedRaid(await socialGames.GetById(id), this);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"No opponent was found for {id}: {failure.Message}");
            return turns.GetDefaultItem();
        }
    }

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        managers.Slots.AreStealsBoosted = () => AreStealsBoosted;
        canvas = router.Add(new MiniGamesCanvasLayout(router.controls));

        // The canvas lies below popups and flying prizes.
        canvas.Transform.SiblingIndex = router.popUps.Transform.SiblingIndex;
    }

    public void ActivateBooster(int multiplier) => StealMultiplier = multiplier;
    public void DeactivateBooster() => StealMultiplier = 1;

    /// <summary>Plays a raid. Completes when the player is back on the board and has all rewards, even after a failure.</summary>
    public async Task StartSocial(Raid raid)
    {
        SocialGameActive = true;
        router.BeginVisit(this);
        PillarScript pillar = router.board.Target;
        if (raid is StealGame)
            player.StealGameFound();
        else if (raid is AttackGame)
            player.AttackGameFound();

        try
        {
            OnSocialGameEnter.Raise(raid.Id);
            router.board.playerController.StartSocial();
            raid = await Redirect(raid);
            var terms = new RaidTerms(
                turns.Bet, player.IsInLiteMode, raid is StealGames ? StealMultiplier : 1, FindModel(player.character),
                FindModel(raid.Opponent.character), turns.BetType, player.DisplayName, player.Face);
            pillar.StartSocial(raid is StealGames, terms.OpponentModel);
            var game = new SocialMiniGameManager(raid, terms, socialGames, player, turns, actions, prizes, facebook, router, canvas, host);
            MiniGameType type = raid is StealGames ? MiniGameType.steal : MiniGameType.attack;
            game.OnComplete += () => OnMiniGameComplete?.Invoke(type);
            raid = await game.Run();

            // During an attack the player may have switched to another opponent.
            pillar.neighbour.Answer(FindModel(raid.Opponent.character), isBeaten: raid.GetSuccess()).Forget("Showing the neighbour's reaction");
        }
        finally
        {
            SocialGameActive = false;
            router.EndVisit(this);
            OnSocialGameExit.Raise();
        }

        foreach (ISocialRewardGranter granter in Orders.RaidRewards.Sort(managers.All<ISocialRewardGranter>()))
            await Grant(granter, raid);

        OnMoment.Raise(new Moment(
            raid is StealGames ? EventType.StealEndGameScene : EventType.AttackEndGameScene,
            Afterwards: () => OnMoment.Raise(new Moment(EventType.OnBackFromSocialIncludingValidatedTutorial))));
    }

    /// <summary>Redirects the raid to the opponent of a revenge, if they can be raided now.</summary>
    private async Task<Raid> Redirect(Raid found)
    {
        if (revenge.Take() is not { } opponentId)
            return found;

        try
        {
            Raid chosen = await router.popUps.WithLoader(socialGames.GetById(found.Id, opponentId), LOADER_GRACE_SECONDS);
            if (chosen is not AttackGames { IsAvailable: false })
                return chosen;

            await router.popUps.OpenAndBlockUntilDeactivated(NOT_NOW_POPUP);

            // The pillar's own opponent may be the same one, found while their buildings still stood.
            return found.Opponent.id == opponentId
                ? await router.popUps.WithLoader(socialGames.GetById(found.Id), LOADER_GRACE_SECONDS)
                : found;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"The player can't take revenge on {opponentId}: {failure.Message}");
            return found;
        }
    }

    /// <summary>The character's model, or the first character's if this version doesn't know it.</summary>
    private string FindModel(string? character) => (characters.ById(character ?? "") ?? characters[0]).modelAssetName;

    private async Task Grant(ISocialRewardGranter granter, Raid raid)
    {
        try
        {
            await granter.GrantSocialReward(raid);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report($"{granter.GetType().Name} failed to grant what a raid has brought", failure);
        }
    }
}
