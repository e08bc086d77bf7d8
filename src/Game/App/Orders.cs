using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.Order;

namespace Kestrane.Tarnhold;

/// <summary>The orders among managers that count. That of the popups is <see cref="PopupOrder"/>.</summary>
internal static class Orders
{
    /// <summary>In which features are asked; they are disposed from the last to the first. The others go by their names.</summary>
    public static readonly Order Features = new(
        typeof(CardsCollection),
        typeof(CollectionAnalyticsHelper),
        typeof(CollectionReports),
        typeof(EventFrame),
        typeof(GaeBars),
        typeof(QuietBoard),
        typeof(ChainManager),
        OTHERS,

        // The mission bar has to be there, and all animals.
        typeof(BarBreaker),
        typeof(CharacterSelectionManager),

        // What it finds later has its place on the board then.
        typeof(LiveopsManager),
        typeof(AlbumTab),
        typeof(CardArrivals),
        typeof(JokerCards),
        typeof(CollectionManager),
        typeof(TutorialManager));

    /// <summary>In which managers change over when the player goes on without energy.</summary>
    public static readonly Order LiteModeEntry = new(
        typeof(InviteManager),
        typeof(FacebookManager),
        typeof(TriggerEventsManager),
        typeof(BetManager),
        typeof(GameBoosterManager),
        typeof(RegeneratedEneregyManager),
        typeof(ShopManager),
        typeof(MainScreenAds),
        typeof(LiveopsManager),
        typeof(NotificationManager),
        typeof(TurnManager),
        typeof(AutoPlayManager),
        typeof(LoyaltyFacade),
        OTHERS);

    /// <summary>And back. Popups may come again when what they speak of is back.</summary>
    public static readonly Order LiteModeExit = new(
        typeof(InviteManager),
        typeof(FacebookManager),
        typeof(BetManager),
        typeof(GameBoosterManager),
        typeof(RegeneratedEneregyManager),
        typeof(ShopManager),
        typeof(MainScreenAds),
        typeof(LiveopsManager),
        typeof(NotificationManager),
        typeof(TriggerEventsManager),
        typeof(TurnManager),
        typeof(AutoPlayManager),
        typeof(LoyaltyFacade),
        OTHERS);

    /// <summary>In which timed events are asked for, read and begun.</summary>
    public static readonly Order Liveops = new(
        typeof(MesManager),
        typeof(PinataEvent),
        typeof(HiddenChest),
        typeof(JackInTheBox),
        typeof(IslandRushManager),
        typeof(FortuneChaseEventsManager),
        typeof(TournamentManager),
        typeof(GAEEventManager),
        typeof(RocketManager),
        typeof(TrailEventsManager),
        typeof(AnimalChallengeManager),
        typeof(PartnersEventsManager),
        typeof(DiceEventsManager),
        typeof(DuelEventsManager),
        typeof(SeasonPassManager),
        typeof(SeasonalAlbumsManager),
        typeof(DailyMissionGaeManager),
        typeof(DailyMissionLiveopsManager),
        typeof(MidChaseManager));

    /// <summary>In which events and collections give what a treasure on a pillar brings.</summary>
    public static readonly Order TreasureRewards = new(
        typeof(CollectionManager),
        typeof(GAEEventManager),
        typeof(TournamentManager),
        typeof(TrailEventsManager),
        typeof(FortuneChaseEventsManager),
        typeof(PinataManager),
        typeof(PartnersEventsManager),
        typeof(DiceEventsManager),
        typeof(MesManager),
        typeof(RocketManager),
        OTHERS);

    /// <summary>In which events give what a raid brings.</summary>
    public static readonly Order RaidRewards = new(
        typeof(GAEEventManager),
        typeof(TournamentManager),
        OTHERS);
}
