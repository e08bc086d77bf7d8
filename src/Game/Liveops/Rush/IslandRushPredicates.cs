using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells once that the rush has begun, on the island with which it does.</summary>
[Follows(EventType.LevelAchieved, 4)]
public sealed class IslandRushPopUpPredicate(IslandRushManager rush) : EntryPopupPredicate(rush);

/// <summary>The animal goes on to the next flag. No moment asks for it by now: a new island has enough to tell, and the badge shows the way too.</summary>
public sealed class IslandRushLevelChangePopUpPredicate(IslandRushManager rush) : PredicateRender
{
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => await rush.HasReward() ? 1 : 0;

    public override Task<PopUp?> Render(EventType eventsType) => rush.RenderIslandRush(showLastPrizeAnimation: true);
}

/// <summary>What a finished island has brought, with the first bridge on the next one: until then there is enough to look at.</summary>
[Follows(EventType.TurnEnded, 2)]
public sealed class IslandRushRewardPopupPredicate(IslandRushManager rush) : PredicateRender
{
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => await rush.HasReward() ? 1 : 0;

    public override Task<PopUp?> Render(EventType eventsType) => rush.IslandRushRewardPopup();
}
