namespace Kestrane.Ombrix;

/// <summary>Sails in each time it is shown, and then rocks on the water.</summary>
internal sealed class MerchantBoat : Component
{
    public const float COME_SECONDS = 0.45f;
    private const float FROM = -1300f;

    /// <summary>Overshoots a little before the boat stops.</summary>
    private static readonly Curve mooring = new((0f, 0f), (0.7f, 1.015f), (1f, 1f));

    public override void Enabled()
    {
        base.Enabled();
        Come(0f);
        this.Animate(COME_SECONDS, Come, mooring);
    }

    private void Come(float share) => Rect.AnchoredPosition = new Vector2(FROM * (1f - share), Rect.AnchoredPosition.Y);
}
