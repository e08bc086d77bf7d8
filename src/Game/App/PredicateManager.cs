using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>Makes the predicates of the game with the managers that they ask. A new one gets a line here and in <see cref="PopupChains"/>.</summary>
internal sealed class PredicateManager : Ombrix.PredicateManager
{
    private readonly PredicateRender[] predicateRenders;

    public PredicateManager(Models models, Managers managers, Router router, Preferences preferences) => predicateRenders =
    [
        new AutoPlayPopupPredicate(models.Player, managers.AutoPlay, preferences),
        new BetPopUpPredicate(models.Player, managers.Bets, preferences),
        new DailyGiftPopupPredicate(managers.DailyRewards),
        new DailyRewardPopupPredicate(managers.DailyRewards),
        new FacebookRewardsPopupPredicate(managers.Facebook),
        new FacebookThankYouPopupPredicate(managers.Facebook),
        new HigherBetPopUpPredicate(managers.Bets, router, preferences),
        new IslandBuildPopupPredicate(models.Player, managers.Islands, managers.AutoPlay),
        new IslandCompletePopUpPredicate(managers.Islands),
        new OutOfCoinsPopupPredicate(managers.Islands),
        new OutOfStepsPopupPredicate(models.Player, models.Game, managers.Bets, managers.LiteMode, router),
        new RateUsPopupPredicate(managers.RateUs),
        new LikeUsPopUpPredicate(managers.LikeUs)
    ];

    public override IReadOnlyList<Type> GetAvailableTypes() => [.. predicateRenders.Select(predicate => predicate.GetType())];

    public override PredicateRender? GetPredicate(string type) =>
        Array.Find(predicateRenders, predicate => predicate.GetType().FullName == type);
}
