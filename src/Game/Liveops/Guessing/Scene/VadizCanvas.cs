namespace Kestrane.Ombrix;

/// <summary>The controls for the hats: a ladder with the prizes, and the number of the round.</summary>
public sealed class VadizCanvas : GuessingCanvas
{
    [SceneData] internal Image banner = null!;
    [SceneData] internal MilestoneScroll map = null!;

    protected override string OwnDye => "Theatre";
    protected override (string Words, string Picture, string Remedy) Loss => ("Only a frog!", "frog", "Guess again");

    public override void Dress(bool isVip, string background)
    {
        base.Dress(isVip, background);
        banner.Picture = Host.Assets.GetPicture("ribbon" + Dye);
    }

    public override Task Render(IReadOnlyList<IReadOnlyDictionary<string, object?>> levels, IReadOnlyDictionary<string, object?> grand)
    {
        map.Render([.. levels.Select((prize, i) => new MilestoneViewModel(i, prize, 0))], grand, score: 0, countCurrentLevel: true);
        return Task.CompletedTask;
    }

    public override Task GoOn() => map.LoadNextLevel();
}
