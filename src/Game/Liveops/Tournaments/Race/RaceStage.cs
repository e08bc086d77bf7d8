namespace Kestrane.Ombrix;

/// <summary>Boats on their way to the jetty with the prizes. A better rank is nearer to it.</summary>
internal sealed class RaceStage : Component
{
    private const float SAIL_SECONDS = 1.6f;

    /// <summary>The places of the cheering guests, at the ends of the jetty.</summary>
    private const float GUEST_X = 4.72f, GUEST_Z = 1.9f;

    /// <summary>The distance of the start behind the last place.</summary>
    private const float START = 1.25f;

    [SceneData] internal Func<int, RaceBoat> makeBoat = null!;
    [SceneData] internal Func<int, Transform> makePedestal = null!;
    [SceneData] internal MeshView buoys = null!;

    /// <summary>Raised with the player whose face was tapped, and with the rank whose prize was tapped.</summary>
    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();
    public readonly SceneEvent<int> OnPrizeTapped = new();

    private readonly List<Sign> signs = [];
    private bool hasGuests;
    private int lanes;

    internal List<RaceBoat> boats { get; } = [];

    /// <summary>The pedestals by rank.</summary>
    internal List<Transform> pedestals { get; } = [];

    /// <summary>The scale of boats and pedestals.</summary>
    private float Size => Math.Min(1f, RaceForms.LANES_AT_FULL_SIZE / (float)lanes);

    /// <summary>Arranges that many lanes and pedestals. The best ranks stand in the middle.</summary>
    public void Arrange(int count)
    {
        if (count == lanes || count < 1)
            return;

        lanes = count;
        buoys.Mesh = RaceForms.LineUpBuoys(lanes);
        while (boats.Count < lanes)
        {
            RaceBoat boat = makeBoat(boats.Count);
            boat.OnAvatarTapped.Add(OnAvatarTapped.Raise);
            boats.Add(boat);
        }

        while (pedestals.Count < lanes)
            pedestals.Add(makePedestal(pedestals.Count + 1));

        foreach (RaceBoat boat in boats)
            boat.SetScale(Size);
        for (int i = 0; i < pedestals.Count; i++)
        {
            pedestals[i].SceneObject.SetActive(i < lanes);
            pedestals[i].SetScale(Size);
            float aside = (i % 2 == 0 ? i / 2 : -(i + 1) / 2) + (lanes % 2 == 0 ? 0.5f : 0f);
            pedestals[i].LocalPosition = pedestals[i].LocalPosition with { X = aside * Size * RaceStageLayout.BETWEEN_PEDESTALS };
        }
    }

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

    /// <param name="players">The players in the order of their lanes. The first one is the player of this game.</param>
    public void Render(IReadOnlyList<RankedPlayer> players)
    {
        boats.ShowFirst(players.Count);
        foreach ((RaceBoat boat, RankedPlayer player) in boats.Zip(players))
            boat.Render(player);
    }

    /// <summary>Shows the prizes by rank. Places without one have a ribbon.</summary>
    public void ShowPrizes(IReadOnlyList<IReadOnlyDictionary<string, object?>> prizes)
    {
        foreach (Sign old in signs)
            old.SceneObject.Destroy();

        signs.Clear();
        foreach ((IReadOnlyDictionary<string, object?> prize, Transform pedestal) in prizes.Zip(pedestals))
        {
            float height = Size * pedestal.SceneObject.Get<MeshView>()!.Mesh!.Max.Y + 0.1f, size = Size * (signs.Count == 0 ? 1.8f : 1.45f);
            signs.Add(prize.Count > 0 ? pedestal.PrizeSign(prize, height, size) : pedestal.Sign("ribbonRace", 0, height, size));
        }
    }

    /// <summary>Lets the boats sail from the start to their current places.</summary>
    public Task Sail(IReadOnlyList<RankedPlayer> players)
    {
        async Task Sail(int lane)
        {
            Vector3 start = PlaceOf(lane, START + (lanes - 1f)), end = PlaceOf(lane, Math.Min(players[lane].Rank, lanes) - 1f);
            await boats[lane].Animate(SAIL_SECONDS, t => boats[lane].Transform.LocalPosition = Vector3.Lerp(start, end, t), Curve.InOutCubic);
        }

        return Task.WhenAll(players.Select((_, lane) => Sail(lane)));
    }

    /// <param name="behind">The number of places behind the first one.</param>
    private Vector3 PlaceOf(int lane, float behind) => new(
        (lane - (lanes - 1) / 2f) * RaceForms.WIDTH / lanes, Land.SEA_LEVEL - 0.06f,
        RaceStageLayout.FINISH - 1.6f - behind / Math.Max(1f, lanes - 1f) * RaceStageLayout.COURSE);
}
