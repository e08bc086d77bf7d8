using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The controls for the hats: a ladder with the prizes, and the number of the round.</summary>
public sealed class VadizCanvas : GuessingCanvas
{
    [SceneData] internal Image banner = null!;
    [SceneData] internal Label round = null!;
    [SceneData] internal Rect ladderPlace = null!;

    private PrizeSteps ladder = null!;
    private int reached;

    protected override string OwnDye => "Theatre";
    protected override (string Words, string Picture, string Remedy) Loss => ("Only a frog!", "frog", "Guess again");

    public override void Dress(bool isVip, string background)
    {
        base.Dress(isVip, background);
        banner.Picture = Host.Assets.GetPicture("ribbon" + Dye);
    }

    public override Task Render(IReadOnlyList<IReadOnlyDictionary<string, object?>> levels, IReadOnlyDictionary<string, object?> grand)
    {
        ladder = ladderPlace.Add(new PrizeLadderLayout([.. levels.SkipLast(1), grand]));
        ladder.At(Spot.TopRight);
        ladder.Render(reached = 0);
        ShowRound();
        return Task.CompletedTask;
    }

    public override async Task GoOn()
    {
        reached++;
        await ladder.GoOn();
        ShowRound();
    }

    private void ShowRound() => round.Text = string.Create(CultureInfo.InvariantCulture, $"Round {Math.Min(reached + 1, ladder.Count)}");
}
