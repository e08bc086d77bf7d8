namespace Kestrane.Ombrix;

/// <summary>Makes the build button grey while it can't be pressed, because the character is walking or a popup is about to open.</summary>
internal sealed class ReadyLook : Component
{
    private const float FADE_SECONDS = 0.15f;

    [SceneData] internal PlayButton button = null!;

    /// <summary>Turns grey, together with all images below it.</summary>
    [SceneData] internal Image face = null!;

    private Image[] parts = [];
    private bool isHeld;
    private float greyness;

    public override void Created()
    {
        base.Created();
        parts = [.. face.SceneObject.GetAllBelow<Image>()];
        button.OnButtonDown.Add(() => isHeld = true);
        button.OnButtonReleased.Add(() => isHeld = false);
    }

    public override void Update(float deltaTime)
    {
        float target = isHeld || button.isInteractable ? 0f : 1f;
        if (greyness == target)
            return;

        float step = deltaTime / FADE_SECONDS;
        greyness = Math.Clamp(target, greyness - step, greyness + step);
        foreach (Image part in parts)
            part.Color = Color.Lerp(Color.White, Color.LightGray, greyness);
    }
}
