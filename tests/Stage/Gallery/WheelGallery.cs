using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A wheel that turns to one of its prizes.</summary>
internal abstract class WheelGallery(int slices, string dye, float size, int prize) : CanvasLayout<MotionPage>
{
    private static readonly (string Picture, long Amount)[] prizes =
    [
        ("coin", 500), ("step", 10), ("coins", 25_000), ("gem", 5), ("shield", 1), ("coin", 1_000),
        ("chestWood", 0), ("step", 25), ("coins", 5_000), ("gem", 20), ("packSmall", 1), ("step", 50),
    ];

    protected override void Build(Rect screen, MotionPage page)
    {
        screen.Fill().Background("sky");
        Wheel wheel = Place(screen.Add(new WheelLayout(slices, dye, size)));
        for (int i = 0; i < slices; i++)
            wheel.Slices[i].Render(page.Host.Assets.GetPicture(prizes[i].Picture), prizes[i].Amount);

        (page.seconds, page.best) = (3.6f, 3.5f);
        page.play = () => wheel.SpinTo(prize, 3f);
    }

    protected virtual Wheel Place(Wheel wheel) => wheel.At(Spot.Top, y: 360f);
}

[Asset("wheelOfPrizes", Label = "Gallery")]
internal sealed class PrizeWheelGallery() : WheelGallery(slices: 12, "Wheel", size: 960f, prize: 2);

[Asset("wheelOfTrail", Label = "Gallery")]
internal sealed class TrailWheelGallery() : WheelGallery(slices: 6, "Trail", size: 900f, prize: 4)
{
    protected override Wheel Place(Wheel wheel) => wheel.At(Spot.Bottom, y: -450f);
}

[Asset("wheelOfPartners", Label = "Gallery")]
internal sealed class PartnersWheelGallery() : WheelGallery(slices: 9, "Partners", size: 620f, prize: 8)
{
    protected override Wheel Place(Wheel wheel) => wheel.At(Spot.Bottom, y: 40f);
}
