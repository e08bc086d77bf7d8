/*
 * Supplies the data and the outcome of an attack, so that the screens that show one can be filled
 * at once. The constructor passes a fixed opponent, buildings and neighbours to the base class,
 * and the shot returns the chosen result whichever building is hit.
 */
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>An attack on a neighbour with a given result, without a server.</summary>
/// <param name="standing">The number of intact buildings, from the first one on. The next building is broken.</param>
public sealed class SampleAttack(AttackState result, int level = 10, int standing = 6, string? tutorialItem = null)
    : AttackGames(null, Describe(level, standing, result == AttackState.HitShield))
{
    /// <summary>
    /// Giving a tutorial item has two effects: it becomes the attackable item, and the attack no
    /// longer leads elsewhere.
    /// </summary>
    public override bool LeadsElsewhere => tutorialItem == null;
    public override string? TutorialAttackableItem => tutorialItem;

    public override Task QuitGame() => Task.CompletedTask;

    protected override Task<AttackState> Shoot(string itemId) => Task.FromResult(result);

    /// <summary>
    /// Creates one building more than are standing: with 6, numbers 1 to 6 are intact, and 7 is
    /// broken and names its attacker. A standing of 0 leaves a single broken building.
    /// </summary>
    private static AttackData Describe(int level, int standing, bool hasShield) => new(
        "sample", new OpponentRecord("mina", "Mina", level, "Avatar/rabbit"), "bot",
        [.. Enumerable.Range(1, standing + 1).Select(number =>
            new PlayerIslandItemRecord
            {
                id = $"island_{level}_item_{number}",
                completed = true,
                is_broken = number > standing,
                attacker_info = number > standing ? Neighbour("Bartholomew the Second", 812, isAvailable: true) : null
            })],
        attackers: [Neighbour("Otto", 4_120, isAvailable: true), Neighbour("Bartholomew the Second", 812, isAvailable: false)],
        attack_facebook_friends:
        [
            Neighbour("Ada", 2_500, isAvailable: true), Neighbour("Ben", 96, isAvailable: false), Neighbour("Mina", 1_204, isAvailable: true),
            Neighbour("Ella", 31, isAvailable: true), Neighbour("Timo", 18_300, isAvailable: true)
        ],
        is_available: true, has_sheild: hasShield, success_prize: 40_000, fail_prize: 8_000);

    private static Dictionary<string, object?> Neighbour(string name, int xp, bool isAvailable) =>
        new() { ["id"] = name, ["name"] = name, ["avatar"] = "Avatar/bear", ["xp"] = xp, ["isAvailable"] = isAvailable };
}
