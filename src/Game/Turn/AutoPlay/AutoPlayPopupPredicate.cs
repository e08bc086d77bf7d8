/*
 * Decides on each followed event whether the auto-play popup is due, with 1 for yes and 0 for no,
 * and has the auto-play manager supply it.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Explains auto-play once, on the level that unlocks it.</summary>
[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
[Follows(EventType.OnLiteModeExit)]
public sealed class AutoPlayPopupPredicate : PredicateRender
{
    private readonly Player player;
    private readonly IAutoPlayManager autoPlayManager;
    private readonly SeenOnce seen;

    public AutoPlayPopupPredicate(Player player, IAutoPlayManager autoPlayManager, Preferences preferences)
    {
        this.player = player;
        this.autoPlayManager = autoPlayManager;
        seen = new SeenOnce("HasSeenAutoPlayPopup", preferences);
    }

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        // The level must match exactly: if level 5 unlocks auto-play, a player on level 6 gets 0.
        // The lock also covers the tutorial and lite mode, so leaving lite mode is a reason to
        // check again.
        bool isNew = player.GetLevel() == autoPlayManager.StartingLevelAvailable && !autoPlayManager.IsAutoPlayLock();
        return Task.FromResult(isNew && !seen.IsSeen ? 1 : 0);
    }

    public override async Task<PopUp?> Render(EventType eventsType) =>
        seen.Follow(await autoPlayManager.RenderAutoPlayPopupOnEvent());
}
