using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells the player about a higher bet that became available while they were elsewhere.</summary>
[Follows(EventType.GameEntered)]
public sealed class HigherBetPopUpPredicate : PredicateRender
{
    private readonly BetManager betManager;
    private readonly Router router;
    private readonly Preferences preferences;

    public HigherBetPopUpPredicate(BetManager betManager, Router router, Preferences preferences)
    {
        this.betManager = betManager;
        this.router = router;
        this.preferences = preferences;
    }

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        // The first visit to the board is the start of the game, which is too early for this message.
        bool hasComeBack = router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME) is { counterSelected: >= 2 };
        if (!hasComeBack || !preferences.Has(BetManager.HIGHER_BET_AVA_PREFS_KEY))
            return Task.FromResult(0);

        preferences.Delete(BetManager.HIGHER_BET_AVA_PREFS_KEY);
        preferences.Save();
        return Task.FromResult(1);
    }

    public override Task<PopUp?> Render(EventType eventsType) => betManager.RenderHigerBetPopupOnEvent();
}
