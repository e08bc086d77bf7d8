using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.Order;

namespace Kestrane.Tarnhold;

/// <summary>The orders of managers and features. For popups, see <see cref="PopupOrder"/>.</summary>
internal static class Orders
{
    /// <summary>The order in which features are called; they are disposed in reverse. Features that aren't listed are sorted by name.</summary>
    public static readonly Order Features = new(
        typeof(CardsCollection),
        typeof(CollectionAnalyticsHelper),
        typeof(CollectionReports),
        typeof(EventFrame),
        typeof(GaeBars),
        typeof(QuietBoard),
        typeof(ChainManager),
        Others,

        // BarBreaker needs the mission bar and all animals.
        typeof(BarBreaker),
        typeof(CharacterSelectionManager),

        // The events that LiveopsManager finds later need their places on the board.
        typeof(LiveopsManager),
        typeof(AlbumTab),
        typeof(CardArrivals),
        typeof(JokerCards),
        typeof(CollectionManager),
        typeof(TutorialManager));

    /// <summary>The order in which managers enter lite mode.</summary>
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
        Others);

    /// <summary>The order in which managers leave lite mode. Popups open again once the features that they are about are back.</summary>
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
        Others);

    /// <summary>The order in which timed events are requested, read and started.</summary>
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

    /// <summary>The order in which events and collections grant the prizes of a pillar's treasure.</summary>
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
        Others);

    /// <summary>The order in which events grant the prizes of a raid.</summary>
    public static readonly Order RaidRewards = new(
        typeof(GAEEventManager),
        typeof(TournamentManager),
        Others);
}
