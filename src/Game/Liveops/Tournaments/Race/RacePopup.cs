namespace Kestrane.Ombrix;

/// <summary>The race over the harbour: whoever gathers more is nearer to the prizes.</summary>
public sealed class RacePopup : TournamentPopup
{
    private static readonly string[] words = ["First place", "Second place", "Third place", "Fourth place", "Fifth place"];

    [SceneData] internal RaceStage stage = null!;

    /// <summary>The player's place, from the moment when the boats have come to theirs.</summary>
    [SceneData] internal Component standing = null!;
    [SceneData] internal Image medal = null!;
    [SceneData] internal Label place = null!;

    /// <summary>What the player's place brings now.</summary>
    [SceneData] internal PrizePanel prizes = null!;
    [SceneData] internal SoundSource horn = null!;

    private RankedPlayer[] sailors = [];

    public override bool HidesBoard => true;

    public override void Created()
    {
        base.Created();
        foreach (RaceBoat boat in stage.boats)
            boat.OnAvatarTapped.Add(OnAvatarTapped.Raise);
    }

    protected override void Move() => Sail().Forget("Sailing a race");

    protected override async Task RenderBoard()
    {
        string ownId = LeaderboardItemBase.GetId(Board.Own);

        // The player has the first lane, the others in the order in which they have come.
        sailors =
        [
            .. Board.Rows.OrderBy(row => LeaderboardItemBase.GetId(row) != ownId).ThenBy(row => LeaderboardItemBase.GetNumber(row, "create_time"))
                .Select(row => TournamentBoard.ReadPlayer(row, ownId)).Take(stage.boats.Count),
        ];
        stage.Render(sailors);
        stage.ShowPrizes([.. Board.Rows.Select(row => FindPrize(TournamentBoard.ReadPrizes(row)))]);
        await Task.WhenAll(stage.Invite("Panda", "Lion"), prizes.Render(TournamentBoard.ReadPrizes(Board.Own)));

        int rank = LeaderboardItemBase.GetNumber(Board.Own, "rank");
        place.Text = words.ElementAtOrDefault(rank - 1) ?? $"{rank}th place";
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
            stage.boats[0].Says($"{words.ElementAtOrDefault(rank - 1)}!", height: 1.5f);
    }

    /// <summary>There is room for one on a pedestal.</summary>
    private static (string Picture, long Amount) FindPrize(Dictionary<string, object?> prizes) => prizes.FirstOrDefault() is { Key: { } code, Value: var value }
        ? (code, value switch
        {
            IReadOnlyDictionary<string, object?> data => Convert.ToInt64(data.GetValueOrDefault("text") ?? 1, System.Globalization.CultureInfo.InvariantCulture),
            long amount => amount,
            _ => 1,
        })
        : ("ribbonRace", 0);
}
