using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Writes a share as a percentage into the text of its object.</summary>
public sealed class Loader_Precentage : Component
{
    private Label percenetageText = null!;

    public override void Created()
    {
        base.Created();
        percenetageText = SceneObject.Get<Label>()!;
    }

    public void textUpdate(float value) =>
        percenetageText.Text = MathF.Round(value * 100f).ToString(CultureInfo.InvariantCulture) + "%";
}
