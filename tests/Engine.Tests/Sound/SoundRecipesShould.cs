namespace Kestrane.Engine.Tests;

public class SoundRecipesShould
{
    private static readonly string folder = Path.Combine(AppContext.BaseDirectory, "assets", "sounds");

    public static TheoryData<string> Names =>
        [.. Directory.GetFiles(folder, "*.json").Select(file => Path.GetFileNameWithoutExtension(file)).Order()];

    [Theory]
    [MemberData(nameof(Names))]
    public void GiveClearSoundsThatAreEquallyLoud(string name)
    {
        SoundRecipe recipe = SoundRecipe.Read(File.ReadAllText(Path.Combine(folder, $"{name}.json")));
        Waveform sound = Synthesizer.Render(recipe);

        Assert.InRange(sound.Left.Concat(sound.Right).Max(MathF.Abs), 0f, 0.9f);
        Assert.Equal(recipe.Volume - 18f, Loudness.Measure(sound.Left, sound.Right), 1f);

        // The average frequency of the wave. A sound whose average is much higher hisses.
        double energy = sound.Left.Sum(sample => Math.Pow(sample, 2.0));
        double haste = sound.Left.Zip(sound.Left.Skip(1), (one, next) => Math.Pow(next - one, 2.0)).Sum();
        Assert.InRange(Math.Sqrt(haste / energy) * Waveform.RATE / Math.Tau, 0.0, 4500.0);

        // A sound that begins or ends in the middle of a wave makes a cracking noise, and so does a loop whose end doesn't lead to its
        // start.
        Assert.InRange(sound.Left[0], -0.002f, 0.002f);
        float seam = recipe.LoopSeconds > 0f ? sound.Left[0] - sound.Left[^1] : sound.Left[^1];
        float largestStep = sound.Left.Zip(sound.Left.Skip(1), (one, next) => MathF.Abs(next - one)).Max();
        Assert.True(MathF.Abs(seam) <= Math.Max(largestStep, 0.001f), $"The seam jumps by {seam}");
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void StayInTuneWithTheMusic(string name)
    {
        SoundRecipe recipe = SoundRecipe.Read(File.ReadAllText(Path.Combine(folder, $"{name}.json")));
        if (recipe.Layers.Any(layer => layer is { Voice: not Timbre.Noise, Slide: 0f, Fade: >= 0.25f }))
            Assert.InRange(recipe.Variety, 0f, 0.15f);
    }

    [Theory]
    [InlineData("A4", 440f)]
    [InlineData("C4", 261.63f)]
    [InlineData("F#5", 739.99f)]
    [InlineData("Bb3", 233.08f)]
    public void PlayTheNotesThatAreWritten(string note, float hertz)
    {
        var recipe = new SoundRecipe { Layers = [new SoundLayer { Voice = Timbre.Sine, Notes = [note], Hold = 1f }] };
        float[] samples = Synthesizer.Render(recipe).Left;

        int waves = samples.Take(Waveform.RATE).Zip(samples.Skip(1)).Count(pair => pair.First < 0f && pair.Second >= 0f);
        Assert.Equal(hertz, waves, 1.1f);
    }

    [Fact]
    public void ReadChordsLengthsAndRests()
        => Assert.Equal(
            [(0f, 440f), (0f, 880f), (2f, 0f), (3.5f, 220f)],
            Score.Read(["A4+A5:2 x:0.5 |", "- A3"]).Select(note => (note.Beat, MathF.Round(note.Hertz))));
}
