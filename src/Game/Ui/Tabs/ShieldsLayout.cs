namespace Kestrane.Ombrix;

/// <summary>Three places, each of which shows its shield while there is one.</summary>
internal sealed class ShieldsLayout : CanvasLayout<Shields>
{
    private const float SIZE = 52f;

    protected override void Build(Rect root, Shields shields)
    {
        Rect row = root.Row(gap: 0f, padding: new(16f, 18f, 16f, 22f)).Background("chip");
        SceneEvent[] comings = [shields.OnFirstShield, shields.OnSecondShield, shields.OnThirdShield];
        SceneEvent[] goings = [shields.OnFirstShieldRemoved, shields.OnSecondShieldRemoved, shields.OnThirdShieldRemoved];
        for (int i = 0; i < comings.Length; i++)
        {
            Image place = row.Image("shield").Sized(SIZE, SIZE);
            place.Color = new Color(12, 40, 76, 110);
            Rect shield = place.Image("shield").Fill().PopsIn().Rect;
            comings[i].Add(shield.PopIn);
            goings[i].Add(shield.PopOut);
            shields.shields.Add(shield);
        }
    }
}
