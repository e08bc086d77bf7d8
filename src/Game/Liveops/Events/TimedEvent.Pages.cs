using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The way from the event's popup to a page of the main menu.</summary>
public abstract partial class TimedEvent<T>
{
    /// <summary>
    /// The button leads to the page at once, also at the game's start: the other popups then wait until the player is back on the board.
    /// </summary>
    /// <param name="arrived">Called when the page is open.</param>
    protected PopUp LeadToPage(PopUp popup, SceneEvent press, MenuTab page, Action arrived)
    {
        bool isWanted = false;
        IDisposable hold = Frame.Router.popUps.Hold();
        return popup.WhileOpen(press, () =>
        {
            isWanted = true;
            popup.Close();
        }).OnceClosed(() => Go().Forget($"Leading to the page of {LiveopsID}"));

        async Task Go()
        {
            using (hold)
            {
                if (!isWanted)
                    return;

                if (Frame.Router.popUps.OpenPopupsAmount == 0 && Frame.UiEvents.IsBlockedOnlyByStart)
                {
                    await Visit(page, arrived);
                    return;
                }
            }

            if (await WaitForTheWay())
                Open(page, arrived);
        }
    }

    private static void Open(MenuTab page, Action arrived)
    {
        page.Select(dummyClick: true);
        if (page.IsSelected())
            arrived();
    }

    /// <summary>Ends when the player is back on the board. The popups of the start, which the caller holds, block nothing meanwhile.</summary>
    private async Task Visit(MenuTab page, Action arrived)
    {
        MenuTab board = Frame.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!;
        var back = new TaskCompletionSource();
        board.OnTabSelected.Add(Return);
        Frame.UiEvents.RemoveBlocker(EventType.AppLoad);
        Open(page, arrived);
        if (!page.IsSelected())
            Return();
        await back.Task.WaitAsync(Frame.Router.UntilDestroyed);

        void Return()
        {
            board.OnTabSelected.Remove(Return);
            if (Frame.Router.popUps.HasEventInStack(EventType.AppLoad))
                Frame.UiEvents.AddBlocker(EventType.AppLoad);
            back.TrySetResult();
        }
    }

    /// <summary>
    /// Waits for a ceremony, or for popups that were there before. False if the player has gone elsewhere meanwhile, and so changed their mind.
    /// </summary>
    private async Task<bool> WaitForTheWay()
    {
        Router router = Frame.Router;
        MenuTab? start = router.menuTabs.GetCurrentTab();
        while (!router.IsCovered && router.board.IsBetweenTurns && router.menuTabs.GetCurrentTab() == start)
        {
            if (!Frame.UiEvents.IsBlocked && router.popUps.OpenPopupsAmount == 0)
                return true;
            await Frame.Clock.Delay(SECONDS_BETWEEN_LOOKS, router.UntilDestroyed);
        }
        return false;
    }
}
