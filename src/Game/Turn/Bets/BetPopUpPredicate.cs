using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Tells once what bets are, from the level on at which they can be chosen.</summary>
public sealed class BetPopUpPredicate : PredicateRender
{
    private readonly Player player;
    private readonly BetManager betManager;
    private readonly SeenOnce seen;

    public BetPopUpPredicate(Player player, BetManager betManager, Preferences preferences)
    {
        this.player = player;
        this.betManager = betManager;
        seen = new SeenOnce("HasSeenBetPopup", preferences);
        if (player.IsInTutorial || !betManager.BetIsAvailable())
            seen.Forget();
    }

    public override Task<int> ExecPredicate(TriggerEventsManager.EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(betManager.BetIsAvailable() && !seen.IsSeen ? 1 : 0);

    public override async Task<PopUp?> Render(TriggerEventsManager.EventType eventsType) =>
        seen.Follow(await betManager.RenderBetPopupPopupOnEvent());
}
