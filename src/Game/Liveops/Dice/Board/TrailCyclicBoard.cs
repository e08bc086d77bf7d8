namespace Kestrane.Ombrix;

/// <summary>A ring of tiles. The event's art decides how many there are.</summary>
public sealed class TrailCyclicBoard : Component
{
    /// <summary>Seconds between the animations of neighbouring tiles.</summary>
    private const float STONE_DELAY = 0.03f;

    /// <summary>The tiles in walking order.</summary>
    [SceneData] internal List<DiceSteppingStone> steppingStones = [];

    /// <summary>The tile with the player's piece. It hides its prize and doesn't pulse.</summary>
    public int CurrentLocation { get; private set; }
    public int SteppingStonesCount => steppingStones.Count;

    public DiceSteppingStone GetSteppingStoneAtLocation(int location) => steppingStones[location % steppingStones.Count];

    /// <summary>Lays out the prizes. The pattern repeats when there are more tiles.</summary>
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

    public void Put(int location) => CurrentLocation = location % SteppingStonesCount;

    public void Enter()
    {
        for (int i = 0; i < steppingStones.Count; i++)
        {
            steppingStones[i].SetScale(0f);
            steppingStones[i].ShowTile(i * STONE_DELAY);
        }
    }

    /// <summary>Turns the tiles golden around the ring. Ends when the last one has started.</summary>
    public Task TurnGolden()
    {
        for (int i = 0; i < steppingStones.Count; i++)
            steppingStones[i].TurnGolden(i * STONE_DELAY);
        return Clock.GameDelay(steppingStones.Count * STONE_DELAY, UntilDestroyed);
    }

    /// <summary>Moves the piece to the next tile, and returns it.</summary>
    public DiceSteppingStone MoveOn()
    {
        GetSteppingStoneAtLocation(CurrentLocation).Release();
        CurrentLocation = (CurrentLocation + 1) % SteppingStonesCount;
        return GetSteppingStoneAtLocation(CurrentLocation);
    }
}
