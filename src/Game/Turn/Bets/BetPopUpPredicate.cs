using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Explains bets once, from the level on at which they can be chosen, unless the unlock bar announces them.</summary>
[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
[Follows(EventType.OnLiteModeExit)]
public sealed class BetPopUpPredicate : PredicateRender
{
    public const string SEEN_KEY = "HasSeenBetPopup";

    private readonly BetManager betManager;
    private readonly MapManager map;
    private readonly SeenOnce seen;

    public BetPopUpPredicate(Player player, BetManager betManager, MapManager map, Preferences preferences)
    {
        (this.betManager, this.map) = (betManager, map);
        seen = new SeenOnce(SEEN_KEY, preferences);
        if (player.IsInTutorial || !betManager.BetIsAvailable())
            seen.Forget();
    }

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(betManager.CanChoose() && !seen.IsSeen && !map.Unlocks.Announces(UnlockId.Bet) ? 1 : 0);

    public override async Task<PopUp?> Render(EventType eventsType) =>
        seen.Follow(await betManager.RenderBetPopupPopupOnEvent());
}
