namespace Kestrane.Tolvik;

/// <summary>The match behind a visit: the server turns the wheel, and server and game compute the same stops from it.</summary>
public sealed class TrailMiniGame(Client client, string matchId, TrailProgress trailProgress) : SocialGame(client, matchId, SOCIAL_ID)
{
    private const string SOCIAL_ID = "Trail";
    private const long SPIN = 1, QUIT = 2;

    public int CurrentLocation { get; private set; }

    public async Task Join() => CurrentLocation = (await JoinMatch<JoinState>()).current_location;

    /// <summary>Returns the steps for a bet of 1.</summary>
    public async Task<int> SpinWheel(int bet) => (await Ask<SpinState>(SPIN, ("bet", bet))).steps;

    public List<TrailPrize> GetTurnResult(int steps, int bet)
    {
        List<TrailPrize> stops = trailProgress.GetTrailStops(CurrentLocation, steps * bet, ignorePathPrizes: false);
        if (stops.Count > 0)
            CurrentLocation = stops[^1].location;
        return stops;
    }

    public Task QuitGame() => QuitGame<object>(QUIT);

    private sealed class JoinState
    {
        public int current_location { get; set; }
    }

    private sealed class SpinState
    {
        public int steps { get; set; }
    }
}
