namespace Kestrane.Ombrix;

/// <summary>The controls for the coin: a bar with the rounds, and the two sides to choose from.</summary>
public sealed class FlipACoinCanvas : GuessingCanvas
{
    [SceneData] internal PrizeBar bar = null!;

    protected override string OwnDye => "Flip";
    protected override (string Words, string Picture, string Remedy) Loss => ("The other side!", "coin", "Turn it over");

    public override Task Render(IReadOnlyList<Rung> levels, IReadOnlyDictionary<string, object?> grand) =>
        bar.Render(levels.Count, score: 0, grand);

    public override Task GoOn() => bar.IncreaseValue(1, factor: 1, closeCompletedMilestones: true);
}
