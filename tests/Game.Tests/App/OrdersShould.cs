using System.Text.RegularExpressions;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.App;

/// <summary>The order in which popups and managers follow one another. Players are used to it, and some features rely on it.</summary>
public sealed class OrdersShould : IDisposable
{
    private const string CHAINS = """
        AfterInviteLevelAchieved: FriendLevelAchieved
        AppLoad: DailyReward, DailyGift, TournamentEnd, CompletedSeasonPass, SeasonPassPremium, FriendInvited, FriendLevelAchieved,
          FacebookThankYou, RefusedGoods, SelectAvatarAndName, Bet, AutoPlay, GaeExtraReward, News, JokerChoose, PartnersInfo, Tournament, Trail,
          DiceEvent, Pinata, FortuneChase, Rocket, MidChaseEntry, AnimalChallenge, SeasonPass, SeasonalAlbum
        BackFromGoldenDice: DiceEventGrantRegularTransitionRewards
        BackFromRegularDice: DiceEventGrantRegularTransitionRewards
        CompleteDice: DiceEventGrantRegularTransitionRewards
        CompleteFortunePoppin: FortuneChaseEventRewards
        CompleteZezezeRovudiriz: FortuneChaseEventRewards
        DiceGoldenBoardTransition: DiceEventRewardsGoldenBoardUnlocked, DiceEventGoldenBoardUnlocked
        DuelCeremonyReady: DuelForceState
        EventPhaseCompleted: FortuneChaseEventRewards, Promotion, FortuneChaseStartNextPhase, TrailStartNextPhase,
          PinataStartNextPhase, DuelStartNextPhase, DuelForceState
        FacebookBadge: FacebookRewards, FacebookThankYou
        FirstReturnFromGoldenDice: DiceEventGrantRegularTransitionRewards
        GameEntered: DuelForceState, HigherBet, FacebookThankYou
        IslandComplete: IslandComplete, Unlock
        LevelAchieved: Bet, AutoPlay, PartnersInfo, IslandRush, SeasonalAlbum, Tournament, Trail, DiceEvent, Pinata, FortuneChase, Rocket,
          SeasonPass, AnimalChallenge, MidChaseEntry, Gae, LikeUs, RateUs, Promotion, JokerReceived, JokerChoose
        LockedTaskCompleted: LockedTaskForceOpen
        MenuClosed: FacebookThankYou
        OnLiteModeExit: Bet, AutoPlay
        OutOfCoins: OutOfCoins
        OutOfGems: OutOfGems
        OutOfSteps: OutOfSteps
        PostAppLoad: DuelForceState
        TurnEnded: IslandBuild, IslandRushLevelChange, IslandRushReward
        """;

    /// <summary>The content may open these popups at any moment. They come last, unless the moment has another place for them.</summary>
    private static readonly string[] anytime =
    [
        "Promotion", "InviteRequestApproved", "FriendInvite", "FriendInviteRenderOnAvailable", "IslandRushAnnouncement", "IslandRushLevelChange",
        "AnimalChallengeReminder", "DailyMissions", "Notification",
    ];

    private readonly PlayedBoard game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void KeepTheOrderOfPopups()
    {
        var chains =
            from chain in game.Router.popUps.events
            orderby $"{chain.type}"
            select (Moment: $"{chain.type}", Popups: chain.predicates
                .Select(name => Regex.Match(name, @"(\w+?)(Pop[Uu]p)?Predicate$").Groups[1].Value).ToList());
        List<string> own = [];
        foreach ((string moment, List<string> popups) in chains)
        {
            string[] last = [.. anytime.Where(name => popups.LastIndexOf(name) >= popups.Count - anytime.Length && !IsPlaced(moment, name))];
            Assert.Equal(last, popups.TakeLast(last.Length));
            if (popups.Count > last.Length)
                own.Add($"{moment}: {string.Join(", ", popups.SkipLast(last.Length))}");
        }

        string[] expected = Regex.Replace(CHAINS, @",\s+", ", ").Split('\n');
        Assert.True(expected.SequenceEqual(own), $"""
            The popups come in another order than CHAINS says. If that is right, put these lines there:
            {string.Join('\n', own.Except(expected))}
            in place of:
            {string.Join('\n', expected.Except(own))}
            """);
    }

    private static bool IsPlaced(string moment, string popup) => (moment, popup) is
        ("LevelAchieved" or "EventPhaseCompleted", "Promotion") or ("TurnEnded", "IslandRushLevelChange");

    [Fact]
    public void KeepTheOrderOfManagers()
    {
        Check<ILiteModeHandler>(Orders.LiteModeEntry, """
            InviteManager, FacebookManager, TriggerEventsManager, BetManager, GameBoosterManager, RegeneratedEneregyManager, ShopManager,
            MainScreenAds, LiveopsManager, NotificationManager, TurnManager, AutoPlayManager, LoyaltyFacade
            """);
        Check<ILiteModeHandler>(Orders.LiteModeExit, """
            InviteManager, FacebookManager, BetManager, GameBoosterManager, RegeneratedEneregyManager, ShopManager, MainScreenAds,
            LiveopsManager, NotificationManager, TriggerEventsManager, TurnManager, AutoPlayManager, LoyaltyFacade
            """);
        Check<ICollectableRewardGranter>(Orders.TreasureRewards, """
            CollectionManager, GAEEventManager, TournamentA, TournamentB, TrailEventsManager, FortuneChaseEvent, ZezezeRovudirizEvent,
            HiddenChest, JackInTheBox, PinataEvent, PartnersEventsManager, DiceEventsManager, MesA, MesB, MesC, MesD, MesE, MesF, RocketManager
            """);
        Check<ILiveopsManager>(Orders.Liveops, """
            MesA, MesB, MesC, MesD, MesE, MesF, PinataEvent, HiddenChest, JackInTheBox, IslandRushManager, FortuneChaseEvent, ZezezeRovudirizEvent,
            TournamentA, TournamentB, GAEEventManager, RocketManager, TrailEventsManager, AnimalChallengeManager, PartnersEventsManager,
            DiceEventsManager, DuelEventsManager, SeasonPassManager, SeasonalAlbumsManager, DailyMissionGaeManager, DailyMissionLiveopsManager,
            MidChaseManager
            """);
        Check<ISocialRewardGranter>(Orders.RaidRewards, "GAEEventManager, TournamentA, TournamentB");

        // Features that were added later may stand anywhere between the known ones.
        void Check<T>(Order order, string names) where T : class
        {
            string[] known = Regex.Split(names, @",\s+");
            Assert.Equal(known, order.Sort(game.Managers.All<T>()).Select(each => each.GetType().Name).Where(known.Contains));
        }
    }
}
