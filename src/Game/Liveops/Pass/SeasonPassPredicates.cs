using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>A season is over, and has left something behind.</summary>
[Follows(EventType.AppLoad)]
public sealed class CompletedSeasonPassPopupPredicate(SeasonPassManager pass) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(pass.HasCompletedSeasonPass() ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => pass.RenderCompletedPopup();
}

/// <summary>The player has a golden ticket that wasn't used yet.</summary>
[Follows(EventType.AppLoad)]
public sealed class SeasonPassPremiumPopupPredicate(SeasonPassManager pass) : PredicateRender
{
    public override async Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        pass.IsAvailable() && !pass.IsLivePassPremium && await pass.HasPremiumTicket() ? 1 : 0;

    public override Task<PopUp?> Render(EventType eventsType) => pass.SetupPremiumPopup();
}

/// <summary>A new season has begun.</summary>
[Follows(EventType.AppLoad)]
[Follows(EventType.LevelAchieved)]
public sealed class SeasonPassPopupPredicate(SeasonPassManager pass) : EntryPopupPredicate(pass);
