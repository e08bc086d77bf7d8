using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>When the game starts, shows the news if a building was damaged since the last visit.</summary>
[Follows(EventType.AppLoad)]
internal sealed class NewsPopupPredicate(NewsManager newsManager, Router router) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(newsManager.IsUnreadNews && router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.counterSelected == 1 ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => newsManager.RenderNews("login");
}
