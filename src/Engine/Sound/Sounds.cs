namespace Kestrane.Engine;

public static class Sounds
{
    /// <summary>A new child that plays that sound when it is told to.</summary>
    public static SoundSource Sound(this Component parent, string sound, string group = "FX") => throw null!;
}
