using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Reminds new players of their island, once after a turn, when they have the coins to finish it.</summary>
[Follows(EventType.TurnEnded)]
public sealed class IslandBuildPopupPredicate(Player player, IslandsManager islandsManager,
    IAutoPlayManager autoPlayManager) : PredicateRender
{
    private const string COLLECTABLE_PARAM_KEY = "pillar_collectable";

    /// <summary>
    /// The reminder follows only turns that have brought coins or nothing. Other outcomes have something of their own to show.
    /// </summary>
    private static readonly string[] BUILD_REMAINDER_ITEMS = ["sog", "pog", "mog", "empty_collectable"];

    private bool alreadySeen;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        bool isDue = !alreadySeen && !player.IsInTutorial && player.Level < player.island!.ShowBuildReminderUntilLevel
            && properties?.GetValueOrDefault(COLLECTABLE_PARAM_KEY) is string found && BUILD_REMAINDER_ITEMS.Contains(found)
            && player.island.GetRemainingCost() is > 0 and var cost && player.island.ShowBuildReminderCoinsMultiplier * cost <= player.GetCoins();
        if (isDue)
            autoPlayManager.StopAutoPlay();

        return Task.FromResult(isDue ? 1 : 0);
    }

    public override Task<PopUp?> Render(EventType eventsType)
    {
        alreadySeen = true;
        return islandsManager.RenderIslandBuildPopupOnEvent();
    }
}
