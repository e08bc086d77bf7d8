namespace Kestrane.Tolvik;

/// <summary>The match behind a visit: the server turns the wheel, and knows the partners' progress.</summary>
public sealed class PartnersMiniGame(Client client, string matchId, PartnershipScoresHandler scores, TrailProgress trailProgress)
    : SocialGame(client, matchId, SOCIAL_ID)
{
    private const string SOCIAL_ID = "Partners", PARTNER = "partnerUserId";
    private const long SPIN = 1, UPDATE = 2, QUIT = 3;

    public async Task Join() => scores.Update((await JoinMatch<JoinState>()).partnership_scores);

    /// <summary>Returns the number of planks for a bet of 1.</summary>
    public async Task<int> Spin(string partnerUserId, int bet)
    {
        SpinState state = await Ask<SpinState>(SPIN, ("bet", bet), (PARTNER, partnerUserId));
        scores.SetPendingUpdate(partnerUserId, state.currentPartnerScore);
        return state.pointsWon;
    }

    /// <summary>Tells the server that the player has seen the partner's progress.</summary>
    public async Task Update(string partnerUserId, int partnerScore)
    {
        SpinState state = await Ask<SpinState>(UPDATE, ("partnerScore", partnerScore), (PARTNER, partnerUserId));
        scores.SetPendingUpdate(partnerUserId, state.currentPartnerScore);
    }

    /// <summary>Adds planks to a house, and returns the stops that they reach, in their order. A finished house has none.</summary>
    /// <param name="isPartnerProgress">The partner has brought the planks.</param>
    public List<TrailPrize> GetTurnResult(string partnerUserId, int planks, bool isPartnerProgress)
    {
        PartnershipScore before = scores.GetPartnershipScore(partnerUserId)!;
        List<TrailPrize> stops = trailProgress.GetTrailStops(before.Location, planks, ignorePathPrizes: true);
        if (stops.Count == 0)
            return stops;

        int moved = stops[^1].location - before.Location;
        scores.Set(partnerUserId, isPartnerProgress
            ? before with { PartnerScore = before.PartnerScore + moved }
            : before with { UserScore = before.UserScore + moved });
        return stops;
    }

    public Task QuitGame() => QuitGame<object>(QUIT);

    private sealed class JoinState
    {
        public Dictionary<string, PartnershipScoreStatus> partnership_scores { get; set; } = [];
    }

    private sealed class SpinState
    {
        public int pointsWon { get; set; }
        public int currentPartnerScore { get; set; }
    }
}
