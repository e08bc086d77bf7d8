namespace Kestrane.Engine;

/// <summary>The echoes of a small room with soft walls.</summary>
internal sealed class Room(float[] left, float[] right)
{
    private const float ECHO = 0.78f;
    private const float SOFTNESS = 0.35f;
    private const float SPREAD = 0.6f;
    private const int EAR_DISTANCE = 23;

    // Lengths in samples without a common factor, so that the echoes never fall together.
    private static readonly int[] walls = [1116, 1277, 1422, 1557];
    private static readonly int[] corners = [556, 225];

    public void Fill(float share, bool isLoop)
    {
        var dry = new float[left.Length];
        for (int i = 0; i < dry.Length; i++)
            dry[i] = (left[i] + right[i]) * 0.5f;

        Fill(left, dry, share, 0, isLoop);
        Fill(right, dry, share, EAR_DISTANCE, isLoop);
    }

    private static void Fill(float[] ear, float[] dry, float share, int distance, bool isLoop)
    {
        var wet = new float[dry.Length];
        foreach (int wall in walls)
            Echo(dry, wet, wall + distance, isLoop);

        foreach (int corner in corners)
            Scatter(wet, corner + distance, isLoop);

        for (int i = 0; i < ear.Length; i++)
            ear[i] += share * wet[i];
    }

    private static void Echo(float[] dry, float[] wet, int length, bool isLoop)
    {
        var line = new float[length];
        float dull = 0f;
        int at = 0;

        // A loop is heard in the echoes of its last round.
        for (int round = isLoop ? 0 : 1; round < 2; round++)
            for (int i = 0; i < dry.Length; i++)
            {
                float heard = line[at];
                dull += (heard - dull) * (1f - SOFTNESS);
                line[at] = dry[i] + dull * ECHO;
                at = at + 1 < length ? at + 1 : 0;
                if (round == 1)
                    wet[i] += heard / walls.Length;
            }
    }

    private static void Scatter(float[] wet, int length, bool isLoop)
    {
        var line = new float[length];
        int at = 0;
        float[] dry = [.. wet];
        for (int round = isLoop ? 0 : 1; round < 2; round++)
            for (int i = 0; i < wet.Length; i++)
            {
                float heard = line[at];
                line[at] = dry[i] + heard * SPREAD;
                at = at + 1 < length ? at + 1 : 0;
                wet[i] = heard - dry[i] * SPREAD;
            }
    }
}
