namespace Kestrane.Ombrix;

/// <summary>The race over the harbour: boats with more points are nearer to the prizes.</summary>
public sealed class RacePopup : TournamentPopup
{
    [SceneData] internal RaceStage stage = null!;

    /// <summary>The player's rank. It appears when the boats have reached their places.</summary>
    [SceneData] internal Component standing = null!;
    [SceneData] internal Image medal = null!;
    [SceneData] internal Label place = null!;

    /// <summary>The prize for the player's current rank.</summary>
    [SceneData] internal PrizePanel prizes = null!;
    [SceneData] internal SoundSource horn = null!;

    /// <summary>Lies over the pedestal that was pressed, and lists all its prizes.</summary>
    [SceneData] internal PrizeTooltip onPedestal = null!;

    private RankedPlayer[] sailors = [];

    public override bool HidesBoard => true;

    public override void Created()
    {
        base.Created();
        stage.OnAvatarTapped.Add(OnAvatarTapped.Raise);
        stage.OnPrizeTapped.Add(ShowPrizes);
    }

    protected override void Move() => Sail().Forget("Sailing a race");

    protected override async Task RenderBoard()
    {
        string ownId = LeaderboardItemBase.GetId(Board.Own);

        // The player has the first lane, the others follow in the order in which they joined.
        IEnumerable<Dictionary<string, object?>> others = Board.Rows.Where(row => LeaderboardItemBase.GetId(row) != ownId);
        sailors =
        [
            .. others.OrderBy(row => LeaderboardItemBase.GetNumber(row, "create_time")).Prepend(Board.Own)
                .Select(row => TournamentBoard.ReadPlayer(row, ownId)),
        ];
        stage.Arrange(Math.Max(sailors.Length, Board.Places));
        stage.Render(sailors);

        // A pedestal has room for only one prize, and a press on it lists them all.
        stage.ShowPrizes([.. Board.Rows.Select(row => TournamentBoard.ReadPrizes(row).Take(1).ToDictionary())]);
        await Task.WhenAll(stage.Invite("Panda", "Lion"), prizes.Render(TournamentBoard.ReadPrizes(Board.Own)));

        int rank = LeaderboardItemBase.GetNumber(Board.Own, "rank");
        place.Text = ContestPlaces.Describe(rank);
        medal.Picture = Host.Assets.GetPicture(RankRow.Medals.ElementAtOrDefault(rank - 1) ?? "boat");
    }

    private async Task Sail()
    {
        standing.Hide();
        horn.Play();
        await stage.Sail(sailors);
        standing.PopIn();
        medal.SmallJoy();
        int rank = LeaderboardItemBase.GetNumber(Board.Own, "rank");
        if (rank < RankBefore)
            stage.boats[0].Says($"{ContestPlaces.Describe(rank)}!", height: 1.5f);
    }

    private void ShowPrizes(int rank)
    {
        if (Board.Rows.ElementAtOrDefault(rank - 1) is not { } row || TournamentBoard.ReadPrizes(row) is not { Count: > 0 } won)
            return;

        onPedestal.Transform.Position = onPedestal.Rect.FromWindow(stage.pedestals[rank - 1].WindowPoint);
        onPedestal.Render(new() { ["prizes"] = won }, takesPresses: false);
        onPedestal.Open();
    }
}
