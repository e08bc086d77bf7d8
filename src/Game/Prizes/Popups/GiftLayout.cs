namespace Kestrane.Ombrix;

/// <summary>A box drops in, shakes, and opens.</summary>
[Asset("dailyGiftPopup")]
internal sealed class GiftLayout : RewardLayout<GiftPopup>
{
    private const float SIZE = 470f;
    private const float DROP = 1100f;
    private const float SECONDS = 1.5f;
    private const float MAX_TILT = 8f;
    private const float TILTS = 4f;

    protected override string Title => "A gift for you!";
    protected override float SecondsToPrizes => 1.05f;

    protected override void AddPicture(Rect stage, GiftPopup popup)
    {
        Rect place = stage.Area().Sized(SIZE, SIZE);
        Image box = place.Image("gift").Sized(SIZE, SIZE).At(Spot.Middle).PictureId("title_image");

        // The name of the chest, which is shown open at the end. A gift with a picture of its own has only that one.
        string? chest = null;
        popup.OnFirstGift.Add(() => Close("chestWood"));
        popup.OnSecondGift.Add(() => Close("chestBlue"));
        popup.OnThirdGift.Add(() => Close("chestPurple"));
        popup.OnFourthGift.Add(() => Close("chestGold"));
        popup.OnDynamicGift.Add(() => chest = null);

        SoundSource landing = box.Sound("land"), opening = box.Sound("gift");
        float opens = SecondsToPrizes / SECONDS;
        box.With<Animator>().State("Come", SECONDS)
            .Track(t => box.Rect.AnchoredPosition = new Vector2(0f, DROP * t), new Curve((0f, 1f), (0.2f, 0f), (0.26f, 0.05f), (0.32f, 0f)))
            .Track(Tilt)
            .Track(box.SetScale, new Curve((0f, 1f), (opens - 0.1f, 0.92f), (opens + 0.04f, 1.14f), (opens + 0.2f, 1f)))
            .At(0.2f * SECONDS, landing.Play)
            .At(SecondsToPrizes - 0.15f, opening.Play)
            .At(SecondsToPrizes, Open);

        void Close(string name)
        {
            chest = name;
            box.Picture = box.Host.Assets.GetPicture(name);
        }

        void Open()
        {
            if (chest != null)
                box.Picture = box.Host.Assets.GetPicture(chest + "Open");
        }

        // Shakes the box more and more, until it opens.
        void Tilt(float t)
        {
            float strength = Math.Clamp((t - 0.35f) / (opens - 0.35f), 0f, 1f);
            float tilt = t < opens ? MAX_TILT * strength * MathF.Sin(strength * TILTS * MathF.Tau) : 0f;
            box.Transform.LocalAngles = new Vector3(0f, 0f, tilt);
        }
    }
}
