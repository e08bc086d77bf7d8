namespace Kestrane.Engine;

/// <summary>A sound from the moment somebody wants it to its last echo.</summary>
internal sealed class PlayedSound(SoundSource source, Sound sound, bool loops) : IDisposable
{
    /// <summary>Cut off at once, a loop would crack.</summary>
    private const float FADE_SECONDS = 0.06f;

    /// <summary>What belongs to a moment is not worth hearing later.</summary>
    private const float MAX_DELAY = 0.15f;

    /// <summary>The source may be at another note by the time this one dies away.</summary>
    private readonly float tuning = source.PitchOfNote * sound.NextVariation();
    private IPlayback? playback;
    private float loudness = 1f;
    private float delay;
    private bool isEnding;

    public string Group { get; } = source.Group;

    /// <summary>Fades it out.</summary>
    public void End() => isEnding = true;

    /// <summary>False when it is over.</summary>
    public bool Step(ISpeaker speaker, float gain, float seconds)
    {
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

        delay += seconds;
        if (!sound.IsReady)
            return !isEnding && (loops || delay < MAX_DELAY);

        playback = speaker.Start(sound, volume, pitch, loops);
        return playback != null;
    }

    public void Dispose() => playback?.Dispose();
}
