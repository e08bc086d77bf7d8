namespace Kestrane.Ombrix;

/// <summary>Goods drop onto the deck one after the other, once the boat is there.</summary>
internal sealed class DroppingGoods : Component
{
    private const float HEIGHT = 900f;
    private const float SECONDS = 0.5f, BETWEEN = 0.12f;

    [SceneData] internal Rect body = null!;

    public override void Enabled()
    {
        base.Enabled();
        float before = MerchantBoat.COME_SECONDS + BETWEEN * Transform.SiblingIndex, all = before + SECONDS;
        Drop(0f);
        this.Animate(all, t => Drop((t * all - before) / SECONDS), Curve.Linear);
    }

    /// <summary>Hidden until its turn to drop.</summary>
    private void Drop(float share)
    {
        body.SetScale(share > 0f ? 1f : 0f);
        body.AnchoredPosition = new Vector2(0f, HEIGHT * (1f - Curve.OutBounce.At(Math.Clamp(share, 0f, 1f))));
    }
}
