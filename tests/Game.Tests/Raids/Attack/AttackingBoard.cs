using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;

namespace Kestrane.Tests.Raids;

/// <summary>A board whose first pillars hold attacks, for a player with a friend and with an attacker to take revenge on.</summary>
internal sealed class AttackingBoard(int daysPerShield = 1_000_000, bool hasCable = false, int attacks = 2)
    : PlayedBoard(
        player =>
        {
            player.Level = 2;
            player.Write<DateTimeOffset?>("friends", FRIEND, DateTimeOffset.UnixEpoch);
            player.Write<List<Blow>>("hardships", [new Blow("Attack", DateTimeOffset.UnixEpoch, ATTACKER, IsByPlayer: false)]);
        },
        hasCable: hasCable,
        content: new()
        {
            ["outcomes"] = $$"""{ "first": [{{string.Join(", ", Enumerable.Repeat("\"Attack\"", attacks))}}] }""",
            ["raids"] = $$"""{ "daysPerShield": {{daysPerShield}}, "pillars": { "Attack": 0, "Steal": 0 } }"""
        })
{
    public const string FRIEND = "neighbour_02", ATTACKER = "neighbour_08";

    private const float LONGEST_WAIT = 90f;

    public AttackMiniGame Screen => Find<AttackMiniGame>();
    public IslandItemAttack[] Targets => [.. Screen.stage.Island!.Items.Where(item => item.IsTarget)];

    /// <summary>Builds bridges up to an attack, and waits until the neighbour's island is shown.</summary>
    /// <param name="pillars">How many pillars to try at most: an attack that isn't loaded in time moves to a later one.</param>
    public void Sail(int pillars = 1)
    {
        for (; !IsThere(); pillars--)
        {
            StartBuilding();
            RunUntil(() => IsThere() || (pillars > 1 && !Board.IsTurnInProgress), LONGEST_WAIT);
        }

        Run(1.5f);

        bool IsThere() => Host.Scenes.FindAll<AttackMiniGame>() is [{ stage.Island: not null }];
    }

    public void Shoot(int target = 0)
    {
        Click(Targets[target].mark);
        RunUntil(() => Screen.okButton.SceneObject.IsActive || Router.popUps.OpenPopupsAmount > 0, LONGEST_WAIT);
        Run(1f);
        if (Router.popUps.OpenPopups is not [{ close: { } lookAgain }, ..])
            return;

        // Both attacks may have found the same neighbour, where the first one has broken this building.
        Click(lookAgain);
        Run(4f);
        Shoot();
    }

    public void GoHome()
    {
        Click(Screen.okButton);
        RunUntil(() => !Board.IsTurnInProgress, LONGEST_WAIT);
    }

    public T WaitFor<T>(string popup) where T : PopUp
    {
        RunUntil(() => Router.popUps.OpenPopups is [.., { SceneObject.IsActive: true } open] && open.id == popup);
        Run(0.5f);
        return (T)Router.popUps.OpenPopups[^1];
    }
}
