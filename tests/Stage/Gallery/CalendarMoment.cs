/*
 * Opens a sample board, fills the daily reward popup for the given day, opens it, clicks its
 * button and lets secondsAfterTap pass. The board must come first, as the Router that leads to the
 * popup is looked up in its scenes. Destroyed starts unloading the scene.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The calendar over the board, some seconds after the player has taken the present.</summary>
internal sealed class CalendarMoment : Component, ITakesItsTime
{
    [SceneData] internal int day;
    [SceneData] internal float secondsAfterTap;

    public async Task GetReady()
    {
        await SampleBoard.Open(Host, new SampleTurns(Host, "Single Gold", "Steps"));
        Router router = Host.Scenes.Find<Router>()!;
        router.topPanel.Init(new Dictionary<string, long> { ["CN"] = 3_400, ["GM"] = 12, ["XP"] = 7, ["SH"] = 1 });
        router.steps.SetValue(64, 0);

        var calendar = (DailyRewardPopup)(await router.popUps.FindAsync("dailyRewardPopup"))!;
        PrizeSamples.FillCalendar(calendar, day, router.prizeGranter);
        await router.popUps.Open(calendar);
        await Clock.Delay(0.6f);
        // The 0.6 seconds have passed before this click, so secondsAfterTap counts from the click
        // alone.
        calendar.button.Click();
        await Clock.Delay(secondsAfterTap);
    }

    public override void Destroyed()
    {
        base.Destroyed();
        Host.Scenes.Unload("Game").Forget("Leaving the board");
    }
}
