using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>A finished sound: two channels of samples between -1 and 1.</summary>
internal sealed class Waveform(float[] left, float[] right)
{
    public const int RATE = 44100;

    public float[] Left { get; } = left;
    public float[] Right { get; } = right;
    public int Length => Left.Length;

    /// <summary>As sound devices take it: both channels in turn, 16 bits each.</summary>
    public byte[] ToPcm()
    {
        var samples = new short[2 * Length];
        for (int i = 0; i < Length; i++)
        {
            samples[2 * i] = (short)MathF.Round(Left[i] * short.MaxValue);
            samples[2 * i + 1] = (short)MathF.Round(Right[i] * short.MaxValue);
        }

        return MemoryMarshal.AsBytes(samples.AsSpan()).ToArray();
    }
}
