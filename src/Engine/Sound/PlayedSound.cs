namespace Kestrane.Engine;

/// <summary>A sound from the moment somebody wants it to its last echo.</summary>
internal sealed class PlayedSound(SoundSource source, Sound sound, bool loops) : IDisposable
{
    /// <summary>Cut off at once, a loop would crack.</summary>
    private const float FADE_SECONDS = 0.06f;

    /// <summary>What belongs to a moment is not worth hearing later.</summary>
    private const float MAX_DELAY = 0.15f;

    /// <summary>The source may be at another one by the time this one dies away.</summary>
    private readonly int note = source.Note;
    private readonly float tuning = source.PitchOfNote * sound.NextVariation();
    private IPlayback? playback;
    private float loudness = 1f;
    private float age;
    private bool isEnding;

    public string Group { get; } = source.Group;

    /// <summary>In this frame: nobody has heard it yet.</summary>
    private bool HasJustBegun => age == 0f;

    /// <summary>Whether another one would only make it louder.</summary>
    public bool IsTwinOf(SoundSource other, Sound otherSound) =>
        HasJustBegun && !isEnding && !loops && sound == otherSound && note == other.Note;

    /// <summary>Fades it out.</summary>
    public void End()
    {
        isEnding = true;
        if (HasJustBegun)
            loudness = 0f;
    }

    /// <summary>False when it is over.</summary>
    public bool Step(ISpeaker speaker, float gain, float seconds)
    {
        age += seconds;
        if (isEnding)
            loudness -= seconds / FADE_SECONDS;

        float volume = source.Volume * gain * loudness, pitch = source.Pitch * tuning;
        if (loudness <= 0f)
            return false;

        if (playback != null)
        {
            playback.Change(volume, pitch);
            return !playback.HasEnded;
        }

        if (!sound.IsReady)
            return !isEnding && (loops || age < MAX_DELAY);

        playback = speaker.Start(sound, volume, pitch, loops);
        return playback != null;
    }

    public void Dispose() => playback?.Dispose();
}
