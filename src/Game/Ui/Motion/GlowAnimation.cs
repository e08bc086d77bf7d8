namespace Kestrane.Ombrix;

/// <summary>Lights up a faint picture for a moment.</summary>
public sealed class GlowAnimation : PulseAnimation
{
    [SceneData] internal Image itemToGlow = null!;

    /// <summary>The increase in opacity, from 0 to 1.</summary>
    [SceneData] internal float scaleFactor = 0.5f;

    private protected override Vector3 Value
    {
        get => new(itemToGlow.Color.A / 255f, 0f, 0f);
        set => itemToGlow.Color = itemToGlow.Color with { A = (byte)MathF.Round(Math.Clamp(value.X, 0f, 1f) * 255f) };
    }

    /// <summary>For layouts, which attach it to events.</summary>
    public void IncreaseGlow() => Pulse(new Vector3(scaleFactor, 0f, 0f)).Forget("Letting a glow pulse");
}
