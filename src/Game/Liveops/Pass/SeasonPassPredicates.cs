using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Offers the remaining prizes of a completed season.</summary>
[Follows(EventType.AppLoad)]
public sealed class CompletedSeasonPassPopupPredicate(SeasonPassManager pass) : PredicateRender
{
    private PopUp? next;

    /// <summary>Fills the popup already: there is none if everything is collected, and the golden prizes aren't sold to this player.</summary>
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        pass.HasCompletedSeasonPass() && (next = await pass.RenderCompletedPopup()) != null ? 1 : 0;

    public override Task<PopUp?> Render(EventType eventsType) => Task.FromResult(next);
}

/// <summary>Offers to use a golden ticket that the player has won.</summary>
[Follows(EventType.AppLoad)]
public sealed class SeasonPassPremiumPopupPredicate(SeasonPassManager pass) : PredicateRender
{
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        pass.IsAvailable() && !pass.IsLivePassPremium && await pass.HasPremiumTicket() ? 1 : 0;

    public override Task<PopUp?> Render(EventType eventsType) => pass.SetupPremiumPopup();
}

[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
public sealed class SeasonPassPopupPredicate(SeasonPassManager pass) : EntryPopupPredicate(pass);
