using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Which popups may follow which moment of the game, in their order. A new one gets a line in both lists.</summary>
internal sealed class Predicates : PredicateManager
{
    public static readonly IReadOnlyList<PopupEvent> CHAINS =
    [
        new(EventType.AppLoad, 0f,
            nameof(DailyRewardPopupPredicate), nameof(DailyGiftPopupPredicate), nameof(FacebookThankYouPopupPredicate),
            nameof(BetPopUpPredicate), nameof(AutoPlayPopupPredicate)),
        new(EventType.FacebookBadge, 0f, nameof(FacebookRewardsPopupPredicate), nameof(FacebookThankYouPopupPredicate)),
        new(EventType.LevelAchieved, 0f,
            nameof(BetPopUpPredicate), nameof(AutoPlayPopupPredicate), nameof(LikeUsPopUpPredicate), nameof(RateUsPopupPredicate)),
        new(EventType.GameEntered, 0f, nameof(HigherBetPopUpPredicate)),
        new(EventType.OutOfSteps, 0f, nameof(OutOfEnergyPredicate))
    ];

    private readonly Dictionary<string, PredicateRender> predicates;

    public Predicates(Models models, Managers managers, Router router, Preferences preferences)
    {
        PredicateRender[] all =
        [
            new DailyRewardPopupPredicate(managers.DailyRewards),
            new DailyGiftPopupPredicate(managers.DailyRewards),
            new FacebookRewardsPopupPredicate(managers.Facebook),
            new FacebookThankYouPopupPredicate(managers.Facebook),
            new LikeUsPopUpPredicate(managers.LikeUs),
            new RateUsPopupPredicate(managers.RateUs),
            new BetPopUpPredicate(models.Player, managers.Bets, preferences),
            new HigherBetPopUpPredicate(managers.Bets, router, preferences),
            new AutoPlayPopupPredicate(models.Player, managers.AutoPlay, preferences),
            new OutOfEnergyPredicate(models.Player, models.Game, managers.Bets, router)
        ];
        predicates = all.ToDictionary(predicate => predicate.GetType().Name);
    }

    public override IReadOnlyList<Type> GetAvailableTypes() => [.. predicates.Values.Select(predicate => predicate.GetType())];
    public override PredicateRender? GetPredicate(string type) => predicates.GetValueOrDefault(type);
}
