namespace Kestrane.Ombrix;

/// <summary>Holds the claimed prizes until the pass is closed.</summary>
internal sealed class Basket : Component
{
    private const float HOP_SECONDS = 0.55f, HOP_HEIGHT = 260f;
    private const float SIZE_IN_IT = 0.5f;

    /// <summary>The place behind the basket's front, so that prizes fall into it.</summary>
    [SceneData] internal Rect inside = null!;
    [SceneData] internal Image basket = null!;
    [SceneData] internal Label count = null!;
    [SceneData] internal Component badge = null!;

    private int gifts;

    public void Empty()
    {
        gifts = 0;
        badge.Hide();
    }

    public async Task Take(PassGift gift)
    {
        Image thing = inside.Add<Image>("Gift").Sized(gift.picture.Rect.Size.X, gift.picture.Rect.Size.Y);
        (thing.Picture, thing.KeepsAspect, thing.IgnoresPresses) = (gift.picture.Picture, true, true);
        Vector3 start = gift.picture.Transform.Position, end = basket.Transform.Position;
        gift.Show(GiftState.Taken);
        await thing.Animate(HOP_SECONDS, t =>
        {
            thing.Transform.Position = Vector3.Lerp(start, end, t) + new Vector3(0f, HOP_HEIGHT * 4f * t * (1f - t), 0f);
            thing.Transform.LocalAngles = new Vector3(0f, 0f, 200f * t);
            thing.SetScale(float.Lerp(1.15f, SIZE_IN_IT, t));
        }, Curve.Linear);

        thing.SceneObject.Destroy();
        count.Text = $"{++gifts}";
        badge.Show();
        basket.SmallJoy(gifts);
    }
}

internal sealed class BasketLayout : CanvasLayout<Basket>
{
    private const float SIZE = 210f;

    protected override void Build(Rect root, Basket basket)
    {
        root.Sized(SIZE, SIZE);
        basket.inside = root.Area().Fill();
        basket.basket = root.Image("basket").Fill();
        Image badge = root.Image("badge").Sized(76f, 72f).At(Spot.TopRight, 4f, 40f).PopsIn().Hidden();
        basket.count = badge.Text("", Look.Count);
        basket.badge = badge;
    }
}
