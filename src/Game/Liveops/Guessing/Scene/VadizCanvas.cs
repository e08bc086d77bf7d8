namespace Kestrane.Ombrix;

/// <summary>The controls for the hats: a ladder with the prizes, and the number of the round.</summary>
public sealed class VadizCanvas : GuessingCanvas
{
    [SceneData] internal Image banner = null!;
    [SceneData] internal MilestoneScroll map = null!;

    /// <summary>Says of which levels the ladder shows that they have one more hat.</summary>
    [SceneData] internal HashSet<string> moreHats = null!;

    /// <summary>The same for the last level, whose rung lies under the grand prize.</summary>
    [SceneData] internal Image hatOnTop = null!;

    protected override string OwnDye => "Theatre";
    protected override (string Words, string Picture, string Remedy) Loss => ("Only a frog!", "frog", "Guess again");

    public override void Dress(bool isVip, string background)
    {
        base.Dress(isVip, background);
        banner.Picture = Host.Assets.GetPicture("ribbon" + Dye);
    }

    public override Task Render(IReadOnlyList<Rung> levels, IReadOnlyDictionary<string, object?> grand)
    {
        moreHats.Clear();
        moreHats.UnionWith(levels.Index().Where(level => level.Item.HasMoreHats && level.Index > 0).Select(level => $"{level.Index}"));
        hatOnTop.SceneObject.SetActive(levels is [.., { HasMoreHats: true }]);
        map.Render([.. levels.Select((level, i) => new MilestoneViewModel(i, level.Prize, 0))], grand, score: 0, countCurrentLevel: true);
        return Task.CompletedTask;
    }

    public override Task GoOn() => map.LoadNextLevel();
}
