namespace Kestrane.Engine;

/// <summary>Makes a sound from its recipe. The same recipe always gives the same samples.</summary>
internal sealed class Synthesizer
{
    private const int RATE = Waveform.RATE;

    /// <summary>A sliding or trembling pitch is computed once for this many samples.</summary>
    private const int BLOCK = 64;
    private const float TREMBLES_PER_SECOND = 5.5f;

    /// <summary>The natural logarithm of 0.001: a thousandth of the loudness counts as silence.</summary>
    private const float SILENCE = -6.9f;
    private const float ROOM_SECONDS = 0.9f;

    /// <summary>By how many samples the start of a loop may be shifted without being noticed.</summary>
    private const int HEAD_START = 200;

    private readonly SoundRecipe recipe;
    private readonly float[] left;
    private readonly float[] right;

    private Synthesizer(SoundRecipe recipe)
    {
        this.recipe = recipe;
        float seconds = recipe.LoopSeconds;
        if (seconds <= 0f)
            seconds = recipe.Layers.Max(EndOf) + (recipe.Room > 0f ? ROOM_SECONDS : 0f);

        left = new float[(int)(seconds * RATE)];
        right = new float[left.Length];
    }

    public static Waveform Render(SoundRecipe recipe)
    {
        var synthesizer = new Synthesizer(recipe);
        for (int i = 0; i < recipe.Layers.Length; i++)
            synthesizer.Play(recipe.Layers[i], seed: i + 1);

        if (recipe.Room > 0f)
            new Room(synthesizer.left, synthesizer.right).Fill(recipe.Room, isLoop: recipe.LoopSeconds > 0f);

        if (recipe.LoopSeconds > 0f)
            synthesizer.BeginQuietly();

        Loudness.Level(synthesizer.left, synthesizer.right, recipe.Volume);
        return new Waveform(synthesizer.left, synthesizer.right);
    }

    private static float EndOf(SoundLayer layer)
        => layer.At + Score.Read(layer.Notes).Max(note => note.Beat) * layer.Beat + layer.Attack + layer.Hold + layer.Fade;

    private void Play(SoundLayer layer, int seed)
    {
        float gain = MathF.Pow(10f, layer.Volume / 20f);
        var noise = new Random(seed);
        var mono = new float[(int)((layer.Attack + layer.Hold + layer.Fade) * RATE)];
        foreach ((float beat, float hertz) in Score.Read(layer.Notes))
        {
            Array.Clear(mono);
            if (layer.Voice == Timbre.Noise)
                Hiss(layer, noise, mono);
            else
                foreach (Partial partial in Partial.Of(layer.Voice))
                    Sing(layer, partial, hertz, mono);

            Mix(mono, (int)((layer.At + beat * layer.Beat) * RATE), gain, layer.Pan);
        }
    }

    /// <summary>Adds one sine. It is turned on from sample to sample, which is much faster than to ask for each one.</summary>
    private static void Sing(SoundLayer layer, Partial partial, float hertz, float[] mono)
    {
        float swell = layer.Attack * RATE, stay = swell + layer.Hold * RATE;
        float decay = MathF.Exp(SILENCE / (layer.Fade * partial.Fade * RATE));
        float loudness = partial.Gain;
        double phase = 0.0;
        for (int start = 0; start < mono.Length && loudness > 1e-4f; start += BLOCK)
        {
            float semitones = layer.Slide * start / mono.Length
                + layer.Tremble * MathF.Sin(MathF.Tau * TREMBLES_PER_SECOND * start / RATE);
            double step = Math.Tau * hertz * partial.Ratio * Math.Pow(2.0, semitones / 12.0) / RATE;
            if (step > Math.PI)
                return;

            (float stepSin, float stepCos) = ((float)Math.Sin(step), (float)Math.Cos(step));
            (float sin, float cos) = ((float)Math.Sin(phase), (float)Math.Cos(phase));
            int end = Math.Min(start + BLOCK, mono.Length);
            for (int i = start; i < end; i++)
            {
                mono[i] += sin * loudness * Swell(i, swell);
                (sin, cos) = (sin * stepCos + cos * stepSin, cos * stepCos - sin * stepSin);
                if (i > stay)
                    loudness *= decay;
            }

            phase = (phase + BLOCK * step) % Math.Tau;
        }
    }

    /// <summary>Adds noise through a filter that passes frequencies near the layer's tone.</summary>
    private static void Hiss(SoundLayer layer, Random random, float[] mono)
    {
        float swell = layer.Attack * RATE, stay = swell + layer.Hold * RATE;
        float decay = MathF.Exp(SILENCE / (layer.Fade * RATE));
        float endTone = layer.EndTone > 0f ? layer.EndTone : layer.Tone;
        float damping = 1f / Math.Max(layer.Sharpness, 0.5f);
        float loudness = 1f, low = 0f, band = 0f, softLow = 0f, softBand = 0f;
        for (int i = 0; i < mono.Length; i++)
        {
            float tone = layer.Tone * MathF.Pow(endTone / layer.Tone, (float)i / mono.Length);
            float pull = MathF.Tan(MathF.PI * Math.Min(tone, RATE / 3f) / RATE);

            // Filtered twice, because one pass leaves an audible hiss.
            float near = LetPass(2f * random.NextSingle() - 1f, pull, damping, ref low, ref band);
            mono[i] = LetPass(near, pull, damping, ref softLow, ref softBand) * loudness * Swell(i, swell);
            if (i > stay)
                loudness *= decay;
        }
    }

    /// <summary>A band-pass filter; <paramref name="pull"/> sets its frequency, which may change from sample to sample.</summary>
    private static float LetPass(float sample, float pull, float damping, ref float low, ref float band)
    {
        float passed = (band + pull * (sample - low)) / (1f + pull * (pull + damping));
        low += 2f * pull * passed;
        band = 2f * passed - band;
        return passed;
    }

    private static float Swell(int sample, float length) => sample < length ? Curve.Smooth.At(sample / length) : 1f;

    /// <summary>Shifts the start of a loop to a sample near zero. It begins in the middle of its own last notes and would click otherwise.</summary>
    private void BeginQuietly()
    {
        int start = Enumerable.Range(left.Length - HEAD_START, HEAD_START).MinBy(i => MathF.Abs(left[i]) + MathF.Abs(right[i]));
        foreach (float[] ear in (float[][])[left, right])
        {
            float[] turned = [.. ear[start..], .. ear[..start]];
            turned.CopyTo(ear, 0);
        }
    }

    /// <summary>In a loop, notes that last beyond the end are mixed into the start.</summary>
    private void Mix(float[] mono, int start, float gain, float pan)
    {
        float leftGain = gain * MathF.Sqrt((1f - pan) / 2f), rightGain = gain * MathF.Sqrt((1f + pan) / 2f);
        int at = start % left.Length;
        for (int i = 0; i < mono.Length; i++)
        {
            left[at] += mono[i] * leftGain;
            right[at] += mono[i] * rightGain;
            if (++at < left.Length)
                continue;

            if (recipe.LoopSeconds <= 0f)
                return;

            at = 0;
        }
    }
}
