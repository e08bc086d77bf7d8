namespace Kestrane.Engine;

/// <summary>Plays sounds. Without a sound device it does the same, silently.</summary>
public sealed class SoundSource : Component
{
    /// <summary>Semitones from the first note of a scale on which all notes go together.</summary>
    private static readonly int[] scale = [0, 2, 4, 7, 9];

    private PlayedSound? playing;

    public Sound? Sound { get; set; }

    /// <summary>The group of the mixer that it belongs to.</summary>
    public string Group { get; set; } = "FX";
    public bool Loops { get; set; }
    public float Volume { get; set; } = 1f;

    /// <summary>1 is as made, 2 an octave higher, 0.5 one lower; no further. Can change while it sounds.</summary>
    public float Pitch { get; set; } = 1f;

    /// <summary>
    /// So many notes up the scale that all sounds share: count up for rewards that come one after the other. Beyond the octave it
    /// goes on an octave lower.
    /// </summary>
    public int Note { get; set; }

    internal float PitchOfNote
    {
        get
        {
            int note = Note > scale.Length ? (Note - 1) % scale.Length + 1 : Note;
            int octave = (int)MathF.Floor((float)note / scale.Length);
            return MathF.Pow(2f, octave + scale[note - octave * scale.Length] / 12f);
        }
    }

    /// <summary>The first of so many rising notes, of which the last is an octave up at most.</summary>
    public static int FirstNoteOf(int notes) => Math.Clamp(scale.Length + 1 - notes, -scale.Length, 0);

    /// <summary>From the start. A loop ends when the object is hidden; anything else is heard to its end.</summary>
    public void Play()
    {
        Stop();
        if (Sound != null && (IsLive || !Loops))
            playing = Host.Mixer.Play(this, Sound, Loops);
    }

    public void Stop()
    {
        playing?.End();
        playing = null;
    }

    /// <summary>Plays the sound to its end, beside whatever else plays.</summary>
    public void PlayOnce(Sound sound) => Host.Mixer.Play(this, sound, loops: false);

    public override void Disabled()
    {
        if (Loops)
            Stop();
    }
}
