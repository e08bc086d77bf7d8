namespace Kestrane.Engine;

public sealed class Mixer
{
    /// <summary>0 is as recorded, -80 is silence.</summary>
    public void SetDecibels(string group, float decibels) { }
    public float GetDecibels(string group) => throw null!;
}
