using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Announces the rush once in each run, when the player reaches a new island.</summary>
[Follows(EventType.LevelAchieved)]
public sealed class IslandRushPopUpPredicate(IslandRushManager rush) : EntryPopupPredicate(rush);

/// <summary>Announces the rush in the middle of a level, at the moments that the content chooses.</summary>
public sealed class IslandRushAnnouncementPredicate(IslandRushManager rush, ChosenMoments moments) : ChosenPredicate(moments, "island_rush")
{
    protected override Task<bool> IsDue() => Task.FromResult(rush.ShowEntryPopup());
    protected override Task<PopUp?> RenderPopup(EventType moment) => rush.RenderEntryPopup();
}

/// <summary>
/// Shows the player's animal moving on to the next flag, before the prize of the last one, at the moments that the content chooses. The badge
/// alone may be overlooked.
/// </summary>
public sealed class IslandRushLevelChangePopUpPredicate(IslandRushManager rush, ChosenMoments moments) : ChosenPredicate(moments, "island_rush_step")
{
    protected override async Task<bool> IsDue() => await rush.HasReward() && rush.IsEventActive;
    protected override Task<PopUp?> RenderPopup(EventType moment) => rush.RenderIslandRush(showLastPrizeAnimation: true);
}

/// <summary>Gives the prize for a finished island after the next bridge, so that the player can first look at the new island.</summary>
[Follows(EventType.TurnEnded)]
public sealed class IslandRushRewardPopupPredicate(IslandRushManager rush) : PredicateRender
{
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => await rush.HasReward() ? 1 : 0;

    public override Task<PopUp?> Render(EventType eventsType) => rush.IslandRushRewardPopup();
}
