namespace Kestrane.Ombrix;

internal sealed class BoosterGlowLayout : CanvasLayout<BoosterGlow>
{
    protected override void Build(Rect root, BoosterGlow glow)
    {
        root.Fill().With<CanvasGroup>();
        glow.rim = root.Image("rimGlow").Fill();
        glow.rim.IgnoresPresses = true;
    }
}
