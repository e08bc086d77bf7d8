/*
 * Puts the popup predicates that follow one event into the sequence in which they are offered.
 * Sort takes the event and the candidate types, arranges them by the usual order, and then hands
 * the result to the event's own order if there is one. Both orders are static, read-only and built
 * once, so the result depends on nothing but the arguments. Whether a popup opens isn't decided
 * here: a listed predicate matters only when the caller passes it in. To change a popup's turn,
 * move its type within a list.
 */
using Kestrane.Ombrix;
using static Kestrane.Tarnhold.Order;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The order of popups that follow the same event. Each predicate decides whether its popup is due.</summary>
internal static class PopupOrder
{
    /// <summary>The default order: an event's own popups come before those that the content may add to any event.</summary>
    private static readonly Order usual = new(
        Others,
        typeof(PromotionPopupPredicate),
        typeof(InviteRequestApprovedPredicate),
        typeof(FriendInvitePopupPredicate),
        typeof(FriendInviteRenderOnAvailablePredicate),
        typeof(IslandRushAnnouncementPredicate),
        typeof(IslandRushLevelChangePopUpPredicate),
        typeof(AnimalChallengeReminderPopupPredicate),
        typeof(DailyMissionsPopupPredicate),
        typeof(NotificationPredicate));

    /// <summary>
    /// Position in a list is the whole rule: earlier types come first. The same type may stand in
    /// several lists at different places, as PromotionPopupPredicate does for LevelAchieved, for
    /// EventPhaseCompleted and in the usual order, and moving it in one leaves the others as they
    /// are. Keep a single entry for each event, because this form of initializer silently replaces
    /// an earlier entry with the same key.
    /// </summary>
    private static readonly Dictionary<EventType, Order> moments = new()
    {
        [EventType.AppLoad] = new(
            // Rewards that wait for the player.
            typeof(DailyRewardPopupPredicate),
            typeof(DailyGiftPopupPredicate),
            typeof(TournamentEndPopupPredicate),
            typeof(CompletedSeasonPassPopupPredicate),
            typeof(SeasonPassPremiumPopupPredicate),
            typeof(FriendInvitedPredicate),
            typeof(FriendLevelAchievedPredicate),
            typeof(FacebookThankYouPopupPredicate),

            // What the player has to know or choose.
            typeof(RefusedGoodsPredicate),
            typeof(SelectAvatarAndNamePopupPredicate),
            typeof(BetPopUpPredicate),
            typeof(AutoPlayPopupPredicate),
            typeof(GaeExtraRewardPredicate),
            typeof(NewsPopupPredicate),
            typeof(JokerCards.JokerChoosePopupPredicate),

            // Events that have begun.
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
            typeof(HigherBetPopUpPredicate),
            typeof(FacebookThankYouPopupPredicate)),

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
            typeof(RocketPopUpPredicate),
            typeof(SeasonPassPopupPredicate),
            typeof(AnimalChallengePopUpPredicate),
            typeof(MidChaseManager.MidChaseEntryPopUpPredicate),
            typeof(GaePopUpPredicate),
            typeof(LikeUsPopUpPredicate),
            typeof(RateUsPopupPredicate),
            typeof(PromotionPopupPredicate),
            typeof(JokerCards.JokerReceivedPopupPredicate),
            typeof(JokerCards.JokerChoosePopupPredicate)),

        // First the rewards, then offers that follow them, then the next phase.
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

    /// <param name="predicates">All predicates that may follow the event.</param>
    public static Type[] Sort(EventType moment, IEnumerable<Type> predicates)
    {
        // Runs for every event, so the event's own order receives its candidates already in the
        // usual sequence. The types are their own sort keys, hence the selector that returns its
        // argument.
        Type[] sorted = usual.Sort(predicates, predicate => predicate);
        // The event's order is applied last, so it wins over the usual one. Take
        // EventPhaseCompleted with PromotionPopupPredicate and TrailStartNextPhasePredicate: the
        // first sort puts the promotion second, because the trail predicate counts among Others,
        // and this one moves it to the front, where the list names it. An event without an entry,
        // such as MenuClosed, keeps the first result.
        return moments.TryGetValue(moment, out Order? order) ? order.Sort(sorted, predicate => predicate) : sorted;
    }
}
