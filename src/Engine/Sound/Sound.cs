namespace Kestrane.Engine;

/// <summary>A sound effect or piece of music, synthesized from its recipe.</summary>
public sealed class Sound : IDisposable
{
    /// <summary>The golden ratio's fraction: steps of this size spread variations evenly, so that none comes again soon.</summary>
    private const float GOLDEN_STEP = 0.618034f;

    private readonly SoundRecipe? recipe;
    private float variety;
    private bool isAskedFor;
    private byte[]? samples;
    private IDisposable? onDevice;

    /// <summary>A silent sound, for one that is missing.</summary>
    public Sound() { }

    private Sound(SoundRecipe recipe) => this.recipe = recipe;

    internal bool IsSilence => recipe == null;
    internal bool IsReady => samples != null;

    public void Dispose() => onDevice?.Dispose();

    internal static Sound Read(string file) => new(SoundRecipe.Read(File.ReadAllText(file)));

    /// <summary>Starts to synthesize the sound, on the first call only.</summary>
    internal void Prepare(GameHost host)
    {
        if (isAskedFor || recipe == null)
            return;

        isAskedFor = true;
        Task making = Make(recipe);
        making.Forget("Making a sound");
        host.HoldClockFor(making);
    }

    /// <summary>The factor by which the pitch differs the next time the sound is played.</summary>
    internal float NextVariation()
    {
        variety = (variety + GOLDEN_STEP) % 1f;
        return MathF.Pow(2f, (2f * variety - 1f) * (recipe?.Variety ?? 0f) / 12f);
    }

    /// <summary>Loads the samples onto the device once, and frees the copy in memory.</summary>
    internal T GetOnDevice<T>(Func<byte[], T> load) where T : class, IDisposable
    {
        if (onDevice == null)
        {
            onDevice = load(samples!);
            samples = [];
        }

        return (T)onDevice;
    }

    private async Task Make(SoundRecipe recipe) => samples = await Task.Run(() => Synthesizer.Render(recipe).ToPcm());
}
