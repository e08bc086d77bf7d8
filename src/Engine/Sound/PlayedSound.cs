namespace Kestrane.Engine;

/// <summary>A sound from the moment it is requested until it has faded out.</summary>
internal sealed class PlayedSound(SoundSource source, Sound sound, bool loops) : IDisposable
{
    /// <summary>A loop fades out over this time, because cutting it off makes a click.</summary>
    private const float FADE_SECONDS = 0.06f;

    /// <summary>A sound that is ready later than this is dropped: the moment it belongs to has passed.</summary>
    private const float MAX_DELAY = 0.15f;

    /// <summary>Copied, because the source may play another note while this one fades out.</summary>
    private readonly int note = source.Note;
    private readonly float tuning = source.PitchOfNote * sound.NextVariation();
    private IPlayback? playback;
    private float loudness = 1f;
    private float age;
    private bool isEnding;

    public string Group { get; } = source.Group;

    /// <summary>The sound was requested in this frame and isn't audible yet.</summary>
    private bool HasJustBegun => age == 0f;

    /// <summary>Whether the other sound is the same one in the same frame, and would only make this one louder.</summary>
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
            if (!playback.HasEnded)
                return true;
            if (!loops || isEnding)
                return false;

            // A loop ends only with its device, and begins anew on the next one.
            playback.Dispose();
        }

        if (!sound.IsReady)
            return !isEnding && (loops || age < MAX_DELAY);

        playback = speaker.Start(sound, volume, pitch, loops);
        return playback != null || (loops && !isEnding);
    }

    public void Dispose() => playback?.Dispose();
}
