namespace Kestrane.Ombrix;

public sealed class SliderPercentage : Component
{
    [SceneData] internal TextHolder percenetageText = null!;
    [SceneData] internal Slider slider = null!;

    public override void Started()
    {
        base.Started();
        slider.OnChange.Add(Show);
        Show(slider.Value);
    }

    private void Show(float value) => percenetageText.Render((int)MathF.Round(value * 100f));
}
