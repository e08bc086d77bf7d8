using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The badge of the season pass after a turn: free, golden, and complete; and the characters' tab while an animal can be won.</summary>
[Asset("passBadges", Label = "Gallery")]
internal sealed class PassBadgeGallery : CanvasLayout<PassBadgeMoment>
{
    protected override void Build(Rect root, PassBadgeMoment moment)
    {
        root.Fill();
        for (int i = 0; i < 3; i++)
            moment.badges.Add(root.Add(new PassBadgeLayout()).At(Spot.Middle, (i - 1) * 300f));
        MenuTab tab = root.Add(new MenuTabLayout("characters", "Characters", "characters")).Sized(216f, 176f).At(Spot.Middle, y: -400f);
        (moment.tab, moment.sign) = (tab, tab.Add(new ChallengeSignLayout()).At(Spot.Top, -56f, 4f));
    }
}

internal sealed class PassBadgeMoment : Component, ITakesItsTime
{
    [SceneData] internal List<SeasonPassBadge> badges = [];
    [SceneData] internal MenuTab tab = null!;
    [SceneData] internal ChallengeSign sign = null!;

    public async Task GetReady()
    {
        for (int i = 0; i < badges.Count; i++)
        {
            badges[i].Render(new Dictionary<string, object?> { ["id"] = "season_pass" });
            badges[i].Show();
            badges[i].ShowState(isPremium: i > 0, areAllMissionsCompleted: i > 1);
            badges[i].ToggleBadge(i == 1, 2);
        }

        tab.ShowBadge(3);
        tab.StartTimerOnTabButton(Clock.Provider.GetLocalNow().DateTime.AddDays(2), onTimeEndedCallback: null);
        await sign.Render(null);
        await Clock.Delay(1f);
        foreach (SeasonPassBadge badge in badges)
            badge.UpdateAmountReceived(15);
        await Clock.Delay(0.4f);
    }
}
