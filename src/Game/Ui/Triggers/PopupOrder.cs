using Kestrane.Ombrix;
using static Kestrane.Tarnhold.Order;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Which popups come before which at the same moment. Whether each is due, its predicate says.</summary>
internal static class PopupOrder
{
    /// <summary>Where a moment has no order of its own: what belongs to it comes before what the content may bring at any time.</summary>
    private static readonly Order usual = new(
        OTHERS,
        typeof(PromotionPopupPredicate),
        typeof(InviteRequestApprovedPredicate),
        typeof(FriendInvitePopupPredicate),
        typeof(FriendInviteRenderOnAvailablePredicate),
        typeof(IslandRushAnnouncementPredicate),
        typeof(IslandRushLevelChangePopUpPredicate),
        typeof(AnimalChallengeReminderPopupPredicate),
        typeof(DailyMissionsPopupPredicate),
        typeof(NotificationPredicate));

    private static readonly Dictionary<EventType, Order> moments = new()
    {
        [EventType.AppLoad] = new(
            // What waits for the player.
            typeof(DailyRewardPopupPredicate),
            typeof(DailyGiftPopupPredicate),
            typeof(TournamentEndPopupPredicate),
            typeof(CompletedSeasonPassPopupPredicate),
            typeof(SeasonPassPremiumPopupPredicate),
            typeof(FriendInvitedPredicate),
            typeof(FriendLevelAchievedPredicate),
            typeof(FacebookThankYouPopupPredicate),

            // What she has to know or to choose.
            typeof(SelectAvatarAndNamePopupPredicate),
            typeof(BetPopUpPredicate),
            typeof(AutoPlayPopupPredicate),
            typeof(GaeExtraRewardPredicate),
            typeof(NewsPopupPredicate),
            typeof(JokerCards.JokerChoosePopupPredicate),

            // What has begun.
            typeof(PartnersInfoPopUpPredicate),
            typeof(TournamentPopupPredicate),
            typeof(TrailPopUpPredicate),
            typeof(DiceEventPopUpPredicate),
            typeof(PinataPopUpPredicate),
            typeof(FortuneChasePopupPredicate),
            typeof(RocketPopUpPredicate),
            typeof(MidChaseManager.MidChaseEntryPopUpPredicate),
            typeof(AnimalChallengePopUpPredicate),
            typeof(SeasonPassPopupPredicate),
            typeof(SeasonalAlbumsManager.SeasonalAlbumPopupPredicate)),

        [EventType.GameEntered] = new(
            typeof(DuelForceStatePredicate),
            typeof(HigherBetPopUpPredicate)),

        [EventType.TurnEnded] = new(
            typeof(IslandBuildPopupPredicate),
            typeof(IslandRushLevelChangePopUpPredicate),
            typeof(IslandRushRewardPopupPredicate)),

        [EventType.IslandComplete] = new(
            typeof(IslandCompletePopUpPredicate),
            typeof(UnlockPopupPredicate)),

        [EventType.LevelAchieved] = new(
            typeof(BetPopUpPredicate),
            typeof(AutoPlayPopupPredicate),
            typeof(PartnersInfoPopUpPredicate),
            typeof(IslandRushPopUpPredicate),
            typeof(SeasonalAlbumsManager.SeasonalAlbumPopupPredicate),
            typeof(TournamentPopupPredicate),
            typeof(TrailPopUpPredicate),
            typeof(DiceEventPopUpPredicate),
            typeof(PinataPopUpPredicate),
            typeof(FortuneChasePopupPredicate),
            typeof(SeasonPassPopupPredicate),
            typeof(AnimalChallengePopUpPredicate),
            typeof(MidChaseManager.MidChaseEntryPopUpPredicate),
            typeof(GaePopUpPredicate),
            typeof(LikeUsPopUpPredicate),
            typeof(RateUsPopupPredicate),
            typeof(PromotionPopupPredicate),
            typeof(JokerCards.JokerReceivedPopupPredicate),
            typeof(JokerCards.JokerChoosePopupPredicate)),

        // What was won, what is offered for it, and only then the next phase.
        [EventType.EventPhaseCompleted] = new(
            typeof(FortuneChaseEventRewardsPredicate),
            typeof(PromotionPopupPredicate),
            typeof(FortuneChaseStartNextPhasePredicate),
            typeof(TrailStartNextPhasePredicate),
            typeof(PinataStartNextPhasePredicate),
            typeof(DuelStartNextPhasePredicate),
            typeof(DuelForceStatePredicate)),

        [EventType.DiceGoldenBoardTransition] = new(
            typeof(DiceEventRewardsGoldenBoardUnlockedPredicate),
            typeof(DiceEventGoldenBoardUnlockedPopUpPredicate)),

        [EventType.FacebookBadge] = new(
            typeof(FacebookRewardsPopupPredicate),
            typeof(FacebookThankYouPopupPredicate)),

        [EventType.OnLiteModeExit] = new(
            typeof(BetPopUpPredicate),
            typeof(AutoPlayPopupPredicate)),
    };

    /// <param name="predicates">All that may follow the moment.</param>
    public static Type[] Sort(EventType moment, IEnumerable<Type> predicates)
    {
        Type[] sorted = usual.Sort(predicates, predicate => predicate);
        return moments.TryGetValue(moment, out Order? order) ? order.Sort(sorted, predicate => predicate) : sorted;
    }
}
