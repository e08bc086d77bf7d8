namespace Kestrane.Engine;

/// <summary>Plays sounds. Without a sound device it does the same, silently.</summary>
public sealed class SoundSource : Component
{
    public Sound? Sound { get; set; }

    /// <summary>The group of the mixer that it belongs to.</summary>
    public string Group { get; set; }
    public bool Loops { get; set; }
    public float Volume { get; set; }

    /// <summary>1 is as made, 2 an octave higher, 0.5 one lower; no further. Can change while it sounds.</summary>
    public float Pitch { get; set; }

    /// <summary>So many notes up the scale that all sounds share: count up for rewards that come one after the other.</summary>
    public int Note { get; set; }

    /// <summary>From the start. Ends when the object is hidden.</summary>
    public void Play() { }
    public void Stop() { }

    /// <summary>Beside whatever plays, to its end.</summary>
    public void PlayOnce(Sound sound) { }
}
