using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A burst with a plus sign and the amount, for something that was just given.</summary>
public sealed class CameraBonusEffect : Component
{
    [SceneData] internal Label effectText = null!;

    /// <summary>The larger the value, the more particles fly, within these limits.</summary>
    [SceneData] internal Particles? particleSystem;
    [SceneData] internal int minParticles = 6, maxParticles = 40;

    /// <summary>Starts again if it is still seen.</summary>
    public void Play(long value)
    {
        effectText.Text = "+" + value.ToString("N0", CultureInfo.InvariantCulture);
        if (particleSystem.Exists())
            particleSystem.Burst = particleSystem.MaxCount = (int)Math.Clamp(value, minParticles, maxParticles);
        this.Hide();
        this.Show();
    }
}
