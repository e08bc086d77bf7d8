using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells once that the rush has begun, on the island with which it does.</summary>
[Follows(EventType.LevelAchieved, 4)]
public sealed class IslandRushPopUpPredicate(IslandRushManager rush) : EntryPopupPredicate(rush);

/// <summary>On the new island: the animal goes on to the next flag.</summary>
[Follows(EventType.OnNewIslandUnlocked, 1)]
public sealed class IslandRushLevelChangePopUpPredicate(IslandRushManager rush) : PredicateRender
{
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => await rush.HasReward() ? 1 : 0;

    public override Task<PopUp?> Render(EventType eventsType) => rush.RenderIslandRush(showLastPrizeAnimation: true);
}

/// <summary>After that, what the step has brought.</summary>
[Follows(EventType.OnNewIslandUnlocked, 2)]
public sealed class IslandRushRewardPopupPredicate(IslandRushManager rush) : PredicateRender
{
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => await rush.HasReward() ? 1 : 0;

    public override Task<PopUp?> Render(EventType eventsType) => rush.IslandRushRewardPopup();
}
