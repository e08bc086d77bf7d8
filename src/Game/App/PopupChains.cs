using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Which popups may follow which moment of the game, in their order. Each one decides for itself whether it is due.</summary>
internal static class PopupChains
{
    /// <summary>The island celebrates first.</summary>
    private const float SECONDS_TO_CELEBRATE = 1.2f;

    public static readonly IReadOnlyList<PopupEvent> ALL =
    [
        new(EventType.AppLoad,
            typeof(DailyRewardPopupPredicate), typeof(DailyGiftPopupPredicate), typeof(FacebookThankYouPopupPredicate),
            typeof(BetPopUpPredicate), typeof(AutoPlayPopupPredicate)),
        new(EventType.GameEntered, typeof(HigherBetPopUpPredicate)),
        new(EventType.TurnEnded, typeof(IslandBuildPopupPredicate)),
        new(EventType.OutOfSteps, typeof(OutOfStepsPopupPredicate)),
        new(EventType.OutOfCoins, typeof(OutOfCoinsPopupPredicate)),
        new(EventType.FacebookBadge, typeof(FacebookRewardsPopupPredicate), typeof(FacebookThankYouPopupPredicate)),
        new(EventType.IslandComplete, typeof(IslandCompletePopUpPredicate)) { beforeStartDelay = SECONDS_TO_CELEBRATE },
        // For a level that was reached meanwhile.
        new(EventType.OnLiteModeExit, typeof(BetPopUpPredicate), typeof(AutoPlayPopupPredicate)),
        new(EventType.LevelAchieved,
            typeof(BetPopUpPredicate), typeof(AutoPlayPopupPredicate), typeof(LikeUsPopUpPredicate), typeof(RateUsPopupPredicate))
    ];
}
