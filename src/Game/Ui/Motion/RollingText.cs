namespace Kestrane.Ombrix;

/// <summary>Shows a text letter by letter each time it appears.</summary>
public sealed class RollingText : Component
{
    [SceneData] internal Label textDisplay = null!;

    /// <summary>Seconds for each letter.</summary>
    [SceneData] internal float typeSpeed = 0.05f;

    private float elapsed;

    public override void Enabled()
    {
        base.Enabled();
        elapsed = 0f;
        textDisplay.VisibleCharacters = 0;
    }

    public override void Update(float deltaTime)
    {
        if (textDisplay.VisibleCharacters == null)
            return;

        elapsed += deltaTime;
        int letters = (int)(elapsed / typeSpeed);
        textDisplay.VisibleCharacters = letters < textDisplay.Text.Length ? letters : null;
    }
}
