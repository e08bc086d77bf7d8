namespace Kestrane.Engine;

public static class Sounds
{
    /// <summary>A new source on the same object that plays that sound when it is told to.</summary>
    public static SoundSource Sound(this Component parent, string sound, string group = "FX")
    {
        SoundSource source = parent.With<SoundSource>();
        source.Sound = parent.Host.Assets.GetSound(sound);
        source.Group = group;
        parent.Host.Mixer.Prepare(source.Sound);
        return source;
    }
}
