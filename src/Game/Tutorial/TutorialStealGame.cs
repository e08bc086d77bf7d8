namespace Kestrane.Tolvik;

/// <summary>A steal that follows a script, without the server.</summary>
public sealed class TutorialStealGame(ScriptedSteal script, TimeProvider clock) : StealGames(null, new StealData(
    match_id: "", script.opponent, script.opponent_type, script.minimum_prize, script.potential_prize,
    [.. script.turns.Select(box => new StealStep(box.id, new StealPrize(box.prize)))]))
{
    protected override TimeProvider Clock => clock;

    public override Task QuitGame() => Task.CompletedTask;
}
