using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The extra daily missions. The first one is being claimed.</summary>
[Asset("goldenMissions", Label = "Gallery")]
internal sealed class MissionsGallery : CanvasLayout<KitMoment>
{
    protected override void Build(Rect screen, KitMoment moment)
    {
        screen.Fill();
        DailyMissionPopup popup = screen.Add(new DailyMissionLayout());
        moment.show = async () =>
        {
            await popup.Render(MissionSamples.Describe(
                isFirstStage: false, points: 0, MissionSamples.Mission("STEAL", "Steal coins", 5, 5, "CN", 10_500),
                MissionSamples.Mission("COLLECT_CARDS", "Collect 3 cards", 1, 3, "ST", 3)));
            await screen.Clock.Delay(1f);
            Claim().Forget("Claiming a sample");
        };

        async Task Claim()
        {
            popup.dailyMissionRows[0].claimButton.Click();
            await screen.Clock.Delay(0.4f);
            popup.OnFirstRewardGranted();
            await popup.gaeBar.FillToStop(10, isEnd: false);
        }
    }
}
