using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

/// <summary>A points bar on the real board: 10 points with a milestone at 5, then 20, which repeat.</summary>
internal sealed class PlayedBar : PlayedBoard
{
    public PlayedBar(bool loops = true, string lastPrize = "CN")
    {
        Model = new MissionHandler(
            new GaeBaseServerData
            {
                loopLastMission = loops,
                missions = [Stop(10, "GM", 3, Stop(5, "ST", 2)), Stop(20, lastPrize, 700)],
                rewards = [],
                possible_rewards = [],
            },
            total: 0);
        Model.Init();

        View = Router.Put(Place.Bar, "testBar", new GaeBarLayout());
        View.Show();
        Bar = Managers.Features.Get<GaeBars>().Create(new BarOwner("GA", "week 1"), Model, View);
        Bar.OnMilestoneCompleted += (_, score) => Happened.Add($"milestone {score}");
        Bar.OnBarEnded += (mission, step) => Happened.Add($"end of {mission.goal} after {step}");
        Bar.OnNewBarStarted += (mission, _, points) => Happened.Add($"new {mission.goal} with {points}");
        Bar.OnFinalMissionCompleted += () => Happened.Add("final");
        Bar.OnFinishBarsFilling += () => Happened.Add("filled");
        Bar.OnMiletoneRewardCollected += prizes => Happened.Add($"{prizes.Count} prizes");
        Render();
    }

    public MissionHandler Model { get; }
    public GaeBar View { get; }
    public GaeBarHandler Bar { get; }
    public List<string> Happened { get; } = [];

    public RewardClaimPopup? Claim =>
        Host.Scenes.FindAll<RewardClaimPopup>().FirstOrDefault(popup => popup.id is "prize" or "smallPrize" && popup.SceneObject.IsActiveInScene);

    public static Mission Stop(int goal, string code, uint amount, params List<Mission> milestones) => new()
    {
        goal = goal,
        prize_bundle = new PrizeBundle { virtual_currencies = new() { [code] = amount } },
        backup_prize_bundle = new PrizeBundle { virtual_currencies = new() { ["CN"] = 1 } },
        milestones = milestones,
    };

    /// <summary>Runs until the grant is over, while the player accepts all prizes.</summary>
    public void Grant(Task grant)
    {
        RunUntil(() =>
        {
            if (Claim is { } popup && popup.claim.SceneObject.IsActiveInScene)
            {
                Click(popup.claim);
                RunUntil(() => !popup.SceneObject.IsActive);
            }

            return grant.IsCompleted;
        });
        this.Await(grant);
    }

    private void Render() =>
        this.Await(View.Render(Bar.FillGaeDataForGaeBar(), Model.Score, timer: null, isReloaded: false, isWithDelay: false, isLock: false));
}
