namespace Kestrane.Ombrix;

/// <summary>A ring of tiles, as many as the event's art has laid.</summary>
public sealed class TrailCyclicBoard : Component
{
    /// <summary>One tile after the other.</summary>
    private const float STONE_DELAY = 0.03f;

    /// <summary>In the order of the way.</summary>
    [SceneData] internal List<DiceSteppingStone> steppingStones = [];

    /// <summary>Where the piece stands: no prize is seen there, and none pulses.</summary>
    public int CurrentLocation { get; private set; }
    public int SteppingStonesCount => steppingStones.Count;

    public DiceSteppingStone GetSteppingStoneAtLocation(int location) => steppingStones[location % steppingStones.Count];

    /// <summary>Lays out the prizes. More tiles than the pattern has show it again.</summary>
    public void Render(IReadOnlyDictionary<int, DiceTilePrize> pathPattern, int patternLength, bool isGoldenBoard, bool withPulse)
    {
        for (int i = 0; i < steppingStones.Count; i++)
        {
            steppingStones[i].RenderPrize(pathPattern.GetValueOrDefault(i % patternLength), isGoldenBoard);
            if (i == CurrentLocation)
                steppingStones[i].ShowPrize(false);
            else if (withPulse)
                steppingStones[i].Pulse();
        }
    }

    /// <summary>The piece stands there from now on.</summary>
    public void Put(int location) => CurrentLocation = location % SteppingStonesCount;

    public void Enter()
    {
        for (int i = 0; i < steppingStones.Count; i++)
        {
            steppingStones[i].SetScale(0f);
            steppingStones[i].ShowTile(i * STONE_DELAY);
        }
    }

    /// <summary>Around the ring. Ends when the last one has begun.</summary>
    public Task TurnGolden()
    {
        for (int i = 0; i < steppingStones.Count; i++)
            steppingStones[i].TurnGolden(i * STONE_DELAY);
        return Clock.GameDelay(steppingStones.Count * STONE_DELAY, UntilDestroyed);
    }

    /// <summary>One tile further.</summary>
    public DiceSteppingStone MoveOn()
    {
        GetSteppingStoneAtLocation(CurrentLocation).Release();
        CurrentLocation = (CurrentLocation + 1) % SteppingStonesCount;
        return GetSteppingStoneAtLocation(CurrentLocation);
    }
}
