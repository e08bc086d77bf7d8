using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>Decides where pillars stand. The path is endless, and leads only to the right and up.</summary>
internal sealed class PillarPath
{
    private const int HUNDRED = 100;

    private static readonly (float Gap, int Weight, int Coins)[] distances = [(4.5f, 25, 7), (4f, 25, 6), (3.5f, 25, 5), (3f, 25, 4)];

    private readonly Random random;

    public PillarPath(Random random) => this.random = random;

    /// <summary>Returns the coins for a bridge over this gap. An unlisted gap counts as the nearest listed one.</summary>
    public static int GetCoins(float gap) => distances.MinBy(known => MathF.Abs(known.Gap - gap)).Coins;

    public Vector3 GetNextPos(Vector3 position, bool canTurn)
    {
        bool isUp = canTurn && random.Next(HUNDRED) >= HUNDRED / 2;
        float gap = DrawGap();
        return position + (isUp ? new Vector3(0f, 0f, gap) : new Vector3(gap, 0f, 0f));
    }

    /// <summary>Returns the state of a pillar, which depends on the directions of the bridge before it and of the next one.</summary>
    public static PillarState GetState(PillarState before, bool isNextUp)
    {
        bool wasUp = before is PillarState.StraightUp or PillarState.CornerUp;
        return isNextUp
            ? wasUp ? PillarState.StraightUp : PillarState.CornerUp
            : wasUp ? PillarState.CornerRight : PillarState.StraightRight;
    }

    private float DrawGap()
    {
        int drawn = random.Next(HUNDRED), sum = 0;
        foreach ((float gap, int weight, _) in distances)
        {
            sum += weight;
            if (drawn <= sum)
                return gap;
        }

        return distances[^1].Gap;
    }
}
