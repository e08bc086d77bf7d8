using System.Text.RegularExpressions;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.App;

/// <summary>What players are used to: who comes before whom.</summary>
public sealed class OrdersShould : IDisposable
{
    private const string CHAINS = """
        AfterPurchasePromotionIds: Promotion
        AppLoad: DailyReward, DailyGift, TournamentEnd, CompletedSeasonPass, SeasonPassPremium, FriendInvited, FriendLevelAchieved,
          FacebookThankYou, SelectAvatarAndName, Bet, AutoPlay, GaeExtraReward, News, JokerChoose, PartnersInfo, Tournament, Trail,
          DiceEvent, Pinata, FortuneChase, Rocket, MidChaseEntry, AnimalChallenge, SeasonPass, SeasonalAlbum
        AttackEnd: Promotion
        BackFromGoldenDice: DiceEventGrantRegularTransitionRewards
        BackFromRegularDice: DiceEventGrantRegularTransitionRewards
        CompleteDice: DiceEventGrantRegularTransitionRewards
        CompleteFortunePoppin: FortuneChaseEventRewards
        CompleteZezezeRovudiriz: FortuneChaseEventRewards
        DiceGoldenBoardTransition: DiceEventRewardsGoldenBoardUnlocked, DiceEventGoldenBoardUnlocked
        DuelCeremonyReady: DuelForceState
        EventPhaseCompleted: FortuneChaseEventRewards, FortuneChaseStartNextPhase, TrailStartNextPhase, PinataStartNextPhase, DuelStartNextPhase,
          DuelForceState
        FacebookBadge: FacebookRewards, FacebookThankYou
        FirstReturnFromGoldenDice: DiceEventGrantRegularTransitionRewards
        GameEntered: DuelForceState, HigherBet
        IslandComplete: IslandComplete, Unlock
        LeaderboardClosed: FriendInviteRenderOnAvailable
        LevelAchieved: Bet, AutoPlay, PartnersInfo, IslandRush, SeasonalAlbum, Tournament, Trail, DiceEvent, Pinata, FortuneChase, SeasonPass,
          AnimalChallenge, MidChaseEntry, Gae, LikeUs, RateUs, Promotion, JokerReceived, JokerChoose
        LockedTaskCompleted: LockedTaskForceOpen
        OnLiteModeExit: Bet, AutoPlay
        OnMultiOfferComplete: Promotion
        OutOfCoins: OutOfCoins, Promotion
        OutOfDiceRolls: Promotion
        OutOfDiceRollsGold: Promotion
        OutOfDynamites: Promotion
        OutOfGems: OutOfGems, Promotion
        OutOfPartnersSpinTokens: Promotion
        OutOfRockets: Promotion
        OutOfShovels: Promotion
        OutOfSpinTokens: Promotion
        OutOfSteps: OutOfSteps
        PostAppLoad: DuelForceState
        StealEnd: Promotion
        TurnEnded: IslandBuild, IslandRushReward
        """;

    private readonly PlayedBoard game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void LetPopupsFollowOneAnother()
    {
        IEnumerable<string> chains =
            from chain in game.Router.popUps.events
            orderby $"{chain.type}"
            select $"{chain.type}: {string.Join(", ", chain.predicates.Select(name => Regex.Match(name, @"(\w+?)(Pop[Uu]p)?Predicate$").Groups[1].Value))}";
        Assert.Equal(Regex.Replace(CHAINS, @",\s+", ", ").Split('\n'), chains);
    }

    [Fact]
    public void TellManagersOneAfterTheOther()
    {
        Assert.Equal(
            "FacebookManager, TriggerEventsManager, BetManager, GameBoosterManager, RegeneratedEneregyManager, TurnManager, AutoPlayManager, NotificationManager, InviteManager, LoyaltyFacade, MainScreenAds, ShopManager, LiveopsManager",
            Write<ILiteModeHandler>(handler => handler.EntryPlace));
        Assert.Equal(
            "FacebookManager, BetManager, GameBoosterManager, RegeneratedEneregyManager, TriggerEventsManager, TurnManager, AutoPlayManager, NotificationManager, InviteManager, LoyaltyFacade, MainScreenAds, ShopManager, LiveopsManager",
            Write<ILiteModeHandler>(handler => handler.ExitPlace));
        Assert.Equal(
            "CollectionManager, GAEEventManager, TournamentA, TournamentB, TrailEventsManager, FortuneChaseEvent, ZezezeRovudirizEvent, HiddenChest, JackInTheBox, PinataEvent, PartnersEventsManager, DiceEventsManager, MesA, MesB, MesC, MesD, MesE, MesF, RocketManager",
            Write<ICollectableRewardGranter>(granter => granter.RewardPlace));
        Assert.Equal("GAEEventManager, TournamentA, TournamentB", Write<ISocialRewardGranter>(granter => granter.RewardPlace));

        string Write<T>(Func<T, int> place) where T : class =>
            string.Join(", ", game.Managers.All<T>().OrderBy(place).Select(each => each.GetType().Name));
    }
}
