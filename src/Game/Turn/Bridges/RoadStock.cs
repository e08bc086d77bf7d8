using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>The bridges that lie on the board. There are only a few, and the oldest becomes the next.</summary>
/// <param name="make">Creates one that isn't placed yet.</param>
internal sealed class RoadStock(Func<RoadObjectScript> make)
{
    private const int MAX_ROADS = 5;

    /// <summary>The oldest first.</summary>
    private readonly Queue<RoadObjectScript> roads = [];

    /// <summary>The last bridge, if it has failed. The next attempt reuses it, so that the bridges behind the character stay.</summary>
    private RoadObjectScript? failed;

    public RoadObjectScript Take()
    {
        RoadObjectScript road = failed ?? TakeNext();
        failed = null;
        road.Reset();
        return road;
    }

    /// <summary>Clears a failed bridge away.</summary>
    public void TakeBack(RoadObjectScript? road)
    {
        failed = road;
        road?.Reset();
    }

    public void Reset()
    {
        foreach (RoadObjectScript road in roads)
            road.Reset();
    }

    private RoadObjectScript TakeNext()
    {
        RoadObjectScript road = roads.Count < MAX_ROADS ? make() : roads.Dequeue();
        roads.Enqueue(road);
        return road;
    }
}
