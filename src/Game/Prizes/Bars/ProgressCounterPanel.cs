using System.Globalization;

namespace Kestrane.Ombrix;

public sealed class ProgressCounterPanel : Component
{
    [SceneData] internal Label phaseProgressText = null!;
    [SceneData] internal string phaseProgressFormat = "{0}/{1}";

    public void Render(int current, int total) =>
        phaseProgressText.Text = string.Format(CultureInfo.InvariantCulture, phaseProgressFormat, current, total);

    public void SetActive(bool isActive) => SceneObject.SetActive(isActive);
}
