namespace Kestrane.Ombrix;

/// <summary>A stretch of the river with its stones.</summary>
public sealed class TrailBackGroundTile : Component
{
    /// <summary>The stones in the order of the trail.</summary>
    [SceneData] internal List<SteppingStone> steppingStones = [];

    /// <summary>The length in metres, after which the next tile begins.</summary>
    [SceneData] internal float length;
    [SceneData] internal SkyLook light = null!;

    /// <summary>The location of the tile's first stone.</summary>
    public int StartLocation { get; private set; }
    public int SteppingStonesCount => steppingStones.Count;

    /// <summary>Places the tile, and shows the prizes on its stones.</summary>
    /// <param name="count">The number of its stones that belong to the trail. Those after the end are hidden.</param>
    /// <param name="z">Metres from the start of the trail.</param>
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
