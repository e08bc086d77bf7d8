namespace Kestrane.Engine;

/// <summary>Plays all sounds, with a volume for each group. Silent while the window is minimised.</summary>
public sealed class Mixer : IDisposable
{
    private const float SILENCE = -80f;

    private readonly GameHost host;
    private readonly Dictionary<string, float> decibels = new() { ["Music"] = 0f, ["FX"] = 0f };
    private readonly List<PlayedSound> played = [];
    private ISpeaker? speaker;

    internal Mixer(GameHost host) => this.host = host;

    /// <summary>0 is as recorded, -80 is silence.</summary>
    public void SetDecibels(string group, float decibels) => this.decibels[group] = decibels;
    public float GetDecibels(string group) => decibels.GetValueOrDefault(group);

    public void Dispose()
    {
        foreach (PlayedSound each in played)
            each.Dispose();

        played.Clear();
        speaker?.Dispose();
    }

    /// <summary>Sets the device. Without one, everything works the same, but silently.</summary>
    internal void Open(ISpeaker? speaker) => this.speaker = speaker;

    /// <summary>Starts to synthesize a sound that will be played, as that takes a moment.</summary>
    internal void Prepare(Sound sound)
    {
        if (speaker != null)
            sound.Prepare(host);
    }

    internal PlayedSound? Play(SoundSource source, Sound sound, bool loops)
    {
        if (speaker == null || sound.IsSilence)
            return null;

        if (!loops && played.Find(each => each.IsTwinOf(source, sound)) is { } twin)
            return twin;

        sound.Prepare(host);
        var sounding = new PlayedSound(source, sound, loops);
        played.Add(sounding);
        sounding.Step(speaker, GainOf(source.Group), 0f);
        return sounding;
    }

    /// <summary>Once a frame.</summary>
    internal void Step()
    {
        for (int i = played.Count - 1; i >= 0; i--)
            if (!played[i].Step(speaker!, GainOf(played[i].Group), host.Clock.RealDelta))
            {
                played[i].Dispose();
                played.RemoveAt(i);
            }
    }

    private float GainOf(string group)
    {
        float loudness = GetDecibels(group);
        return loudness > SILENCE && !host.App.IsPaused ? MathF.Pow(10f, loudness / 20f) : 0f;
    }
}
