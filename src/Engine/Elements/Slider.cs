namespace Kestrane.Engine;

public sealed class Slider : Component
{
    /// <summary>From 0 to 1. Setting it raises <see cref="OnChange"/> too.</summary>
    public float Value { get; set; }
    public SceneEvent<float> OnChange { get; }
}
