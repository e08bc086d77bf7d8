using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Account;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

public sealed class MissionControllerShould : Devices
{
    [Fact]
    public void CountUpToTheGoalWhateverTheListenersDo()
    {
        using Installation game = Open();
        using var actions = new PlayerActionObserver(game.Player, game.Host);
        using var missions = new MissionController<ActionBasedMission>(actions, game.Host);
        game.ExpectsErrors = true;
        var heard = new List<string>();
        missions.OnMissionScoreUpdated += mission => heard.Add($"{mission.GetUniqueId()} {mission.Score}");
        missions.OnMissionCompleted += mission => heard.Add($"{mission.GetUniqueId()} completed");
        missions.OnMissionCompleted += _ => throw new InvalidOperationException("a broken badge");

        missions.RegisterMissions([
            Mission(PlayerActionType.BET, 10), Mission(PlayerActionType.BET, 99), Mission(PlayerActionType.COLLECT_CARDS, 3),
            Mission(PlayerActionType.COLLECT_CARDS, 3, rarity: 4), Mission(PlayerActionType.SPEND, 50, currency: "CN")]);
        foreach (PlayerActionData action in new PlayerActionData[]
        {
            new(PlayerActionType.BET, 8), new(PlayerActionType.BET, 5), new(PlayerActionType.BET, 5),
            new(PlayerActionType.COLLECT_CARDS, 1, Rarity: 4), new(PlayerActionType.COLLECT_CARDS, 1, Rarity: 2),
            new(PlayerActionType.SPEND, 20, VcItem: "GM"), new(PlayerActionType.SPEND, 20, VcItem: "CN"),
        })
            actions.DispatchAction(action);

        Assert.Equal(
        [
            "BET 8", "BET 10", "BET completed", "COLLECT_CARDS 1", "COLLECT_CARDS_4 1", "COLLECT_CARDS 2", "SPEND_CN 20"
        ], heard);
    }

    private static ActionBasedMission Mission(PlayerActionType type, long goal, int rarity = 0, string? currency = null)
    {
        var mission = new MissionDto { mission_type = type, effort = goal, rarity = rarity, target_vc = currency };
        return new ActionBasedMission(mission, MissionDefinitionFactory.Create(mission, Assert.Fail), null);
    }
}
