namespace Kestrane.Ombrix;

[Asset("rateus_popup")]
internal sealed class RateUsLayout : PopupLayout<RateUsPopup>
{
    private const int STARS = 5;
    private const float STAR_SIZE = 136f;

    private static readonly Color unlit = new(120, 84, 40, 70);

    protected override void Build(Rect panel, RateUsPopup popup)
    {
        panel.Ribbon("Do you like it?");
        panel.Hero("thumbsUp");
        panel.Text("How many stars would you give to your islands?", Look.Body);

        Rect stars = panel.Row(gap: 12f);
        for (int i = 0; i < STARS; i++)
        {
            Image place = stars.Image("star").Sized(STAR_SIZE, STAR_SIZE);
            place.Color = unlit;
            RateUsStars star = place.With<RateUsStars>();
            star.clickButton = place.With<Button>();
            star.activeStar = place.Image("star").Fill().PopsIn().Hidden();
            popup.rateUsStars.Add(star);
        }

        popup.closeDelay = 0.2f;
        popup.actionButton = panel.MainButton("Send", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
