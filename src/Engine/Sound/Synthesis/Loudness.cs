namespace Kestrane.Engine;

/// <summary>How loud a sound is to the ear, after ITU-R BS.1770: what matters is its loudest moment.</summary>
internal static class Loudness
{
    private const float TARGET = -18f;

    /// <summary>Room to the loudest sample there can be, for devices that draw a curve through the samples.</summary>
    private const float MAX_PEAK = 0.89f;

    /// <summary>The standard takes twice as much, which is meant for speech and makes every tap too loud.</summary>
    private const float MOMENT_SECONDS = 0.2f;

    /// <summary>In decibels under the loudest there can be.</summary>
    public static float Measure(float[] left, float[] right)
    {
        int moment = (int)(MOMENT_SECONDS * Waveform.RATE);
        var energy = new double[left.Length];
        AddEnergy(left, energy);
        AddEnergy(right, energy);

        double sum = 0.0, most = 1e-12;
        for (int i = 0; i < energy.Length; i++)
        {
            sum += energy[i] - (i >= moment ? energy[i - moment] : 0.0);
            most = Math.Max(most, sum);
        }

        return (float)(-0.691 + 10.0 * Math.Log10(most / moment));
    }

    /// <summary>Makes it as loud as all others, but for the given difference.</summary>
    public static void Level(float[] left, float[] right, float difference)
    {
        float peak = 1e-6f;
        for (int i = 0; i < left.Length; i++)
            peak = Math.Max(peak, Math.Max(MathF.Abs(left[i]), MathF.Abs(right[i])));

        float gain = Math.Min(MathF.Pow(10f, (TARGET + difference - Measure(left, right)) / 20f), MAX_PEAK / peak);
        for (int i = 0; i < left.Length; i++)
        {
            left[i] *= gain;
            right[i] *= gain;
        }
    }

    private static void AddEnergy(float[] channel, double[] energy)
    {
        // The head makes high tones louder, and deep ones are hardly heard.
        var head = Filter.HighShelf(1681.97, 3.99984, 0.70718);
        var depth = Filter.HighPass(38.1355, 0.50033);
        for (int i = 0; i < channel.Length; i++)
        {
            double heard = depth.Next(head.Next(channel[i]));
            energy[i] += heard * heard;
        }
    }
}
