namespace Kestrane.Ombrix;

/// <summary>A stretch of the river with its stones.</summary>
public sealed class TrailBackGroundTile : Component
{
    /// <summary>In the order of the way.</summary>
    [SceneData] internal List<SteppingStone> steppingStones = [];

    /// <summary>In metres: there the next tile begins.</summary>
    [SceneData] internal float length;
    [SceneData] internal SkyLook light = null!;

    /// <summary>The place of its first stone on the trail.</summary>
    public int StartLocation { get; private set; }
    public int SteppingStonesCount => steppingStones.Count;

    /// <summary>Lies there from now on.</summary>
    /// <param name="count">So many of its stones belong to the trail. Those behind the end are left out.</param>
    /// <param name="z">In metres from the beginning.</param>
    public void Render(TrailViewModel trail, int startLocation, int count, float z)
    {
        StartLocation = startLocation;
        Transform.LocalPosition = new Vector3(0f, 0f, z);
        foreach ((int i, SteppingStone stone) in steppingStones.Index())
        {
            stone.SceneObject.SetActive(i < count);
            stone.RenderPrize(i < count ? trail.Find(startLocation + i) : null);
        }
    }
}
