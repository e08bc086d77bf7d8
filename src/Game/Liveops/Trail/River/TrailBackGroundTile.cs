namespace Kestrane.Ombrix;

/// <summary>A stretch of the river with its stones.</summary>
public sealed class TrailBackGroundTile : Component
{
    /// <summary>In the order of the way.</summary>
    [SceneData] internal List<SteppingStone> steppingStones = [];

    /// <summary>The place of its first stone on the trail.</summary>
    public int StartLocation { get; private set; }
    public int SteppingStonesCount => steppingStones.Count;

    /// <summary>Lies there from now on.</summary>
    public void Render(TrailViewModel trail, int startLocation)
    {
        StartLocation = startLocation;
        Transform.LocalPosition = new Vector3(0f, 0f, startLocation * TrailForms.STEP);
        foreach ((int i, SteppingStone stone) in steppingStones.Index())
            stone.RenderPrize(trail.Find(startLocation + i));
    }

    public SteppingStone? GetSteppingStoneAtLocation(int location) => steppingStones.ElementAtOrDefault(location - StartLocation);
}
