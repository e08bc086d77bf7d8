/*
 * Turns a ScriptedAttack into the AttackData that the base class works with, and decides each shot
 * from the script alone.
 */
namespace Kestrane.Tolvik;

/// <summary>An attack that follows a script, without the server.</summary>
public sealed class TutorialAttackGame(ScriptedAttack script) : AttackGames(null, new AttackData(
    match_id: "", script.opponent, script.opponent_type, script.island_items, attackers: [], attack_facebook_friends: [],
    is_available: true, script.has_sheild, script.success_prize, script.fail_prize))
{
    public override bool LeadsElsewhere => false;
    /// <summary>
    /// The last item marked as attacked wins if there are several; without one, this is null.
    /// </summary>
    public override string? TutorialAttackableItem => script.island_items.FindLast(item => item.is_attacked)?.id;

    public override Task QuitGame() => Task.CompletedTask;

    protected override Task<AttackState> Shoot(string itemId) =>
        Task.FromResult(script.has_sheild ? AttackState.HitShield : AttackState.HitIslandItem);
}
