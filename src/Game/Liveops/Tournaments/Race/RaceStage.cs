namespace Kestrane.Ombrix;

/// <summary>Boats on their way to the jetty where the prizes are. The better the place, the further the boat.</summary>
internal sealed class RaceStage : Component
{
    private const float SAIL_SECONDS = 1.6f;

    /// <summary>Where the guests stand who cheer at the ends of the jetty.</summary>
    private const float GUEST_X = 4.72f, GUEST_Z = 1.9f;

    /// <summary>Before the first of all places, where all begin.</summary>
    private const float START = 1.25f;

    [SceneData] internal List<RaceBoat> boats = [];

    /// <summary>By rank, from the first on.</summary>
    [SceneData] internal List<Transform> pedestals = [];

    private readonly List<Sign> signs = [];
    private bool hasGuests;

    public async Task Invite(params IReadOnlyList<string> animals)
    {
        if (hasGuests)
            return;

        hasGuests = true;
        for (int i = 0; i < animals.Count; i++)
        {
            Vector3 place = new(i == 0 ? -GUEST_X : GUEST_X, -0.04f, RaceStageLayout.FINISH + GUEST_Z);
            Figure guest = await this.Invite(animals[i], place, new Vector3(-24f, i == 0 ? 160f : 200f, 0f), size: 1f);
            guest.Cheer();
        }
    }

    /// <param name="players">In the order of their lanes; the first one is the player.</param>
    public void Render(IReadOnlyList<RankedPlayer> players)
    {
        for (int i = 0; i < boats.Count; i++)
        {
            boats[i].SceneObject.SetActive(i < players.Count);
            if (i < players.Count)
                boats[i].Render(players[i]);
        }
    }

    /// <summary>What waits at the finish, by rank. Pictures of currencies are called like them.</summary>
    public void ShowPrizes(IReadOnlyList<(string Picture, long Amount)> prizes)
    {
        foreach (Sign old in signs)
            old.SceneObject.Destroy();

        signs.Clear();
        foreach (((string picture, long amount), Transform pedestal) in prizes.Zip(pedestals))
            signs.Add(pedestal.Sign(picture, amount, pedestal.SceneObject.Get<MeshView>()!.Mesh!.Max.Y + 0.1f, signs.Count == 0 ? 1.8f : 1.45f));
    }

    /// <summary>From the start to where they are now.</summary>
    public Task Sail(IReadOnlyList<RankedPlayer> players)
    {
        async Task Sail(int lane)
        {
            Vector3 start = PlaceOf(lane, START + (RaceForms.LANES - 1f)), end = PlaceOf(lane, players[lane].Rank - 1f);
            await boats[lane].Animate(SAIL_SECONDS, t => boats[lane].Transform.LocalPosition = Vector3.Lerp(start, end, t), Curve.InOutCubic);
        }

        return Task.WhenAll(players.Select((_, lane) => Sail(lane)));
    }

    /// <param name="behind">So many places behind the first one.</param>
    private static Vector3 PlaceOf(int lane, float behind) => new(
        (lane - (RaceForms.LANES - 1) / 2f) * RaceForms.LANE, Land.SEA_LEVEL - 0.06f,
        RaceStageLayout.FINISH - 1.6f - behind / (RaceForms.LANES - 1f) * RaceStageLayout.COURSE);
}
