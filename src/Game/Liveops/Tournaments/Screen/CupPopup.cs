namespace Kestrane.Ombrix;

/// <summary>The first three with their prizes, the others below, and the player's row always in view.</summary>
public sealed class CupPopup : TournamentPopup
{
    [SceneData] internal Podium podium = null!;

    /// <summary>The prizes of the first three.</summary>
    [SceneData] internal List<PrizePanel> prizes = [];
    [SceneData] internal DynamicLeaderboard leaderboard = null!;

    public override void Created()
    {
        base.Created();
        leaderboard.OnAvatarTapped += OnAvatarTapped.Raise;
        foreach (NamePlate place in podium.places)
            place.OnFaceTapped(OnAvatarTapped.Raise);
    }

    protected override void Move()
    {
        // Where the podium has room for all, nobody is left for the list.
        bool hasOthers = Board.Places > prizes.Count;
        leaderboard.SceneObject.SetActive(hasOthers);
        if (hasOthers)
            leaderboard.ShowOwn(RankBefore);
        else
            leaderboard.dockedItem.SceneObject.SetActive(false);
    }

    protected override async Task RenderBoard()
    {
        string ownId = LeaderboardItemBase.GetId(Board.Own);
        Dictionary<string, object?>[] best = [.. Board.Rows.Take(prizes.Count)];
        podium.Render([.. best.Select(row => TournamentBoard.ReadPlayer(row, ownId))]);
        leaderboard.MaxItemCount = Board.Places;
        foreach ((int place, PrizePanel panel) in prizes.Index())
            panel.Transform.Parent!.SceneObject.SetActive(place < best.Length);
        await Task.WhenAll(best.Zip(prizes, (row, panel) => panel.Render(TournamentBoard.ReadPrizes(row)))
            .Append(leaderboard.Render(Board.Rows, Board.Own, Board.Images)));
    }
}
