namespace Kestrane.Ombrix;

[Asset("unlockFeaturePopup")]
internal sealed class UnlockFeatureLayout : PopupLayout<UnlockFeaturePopup>
{
    private const float FIGURE_SIZE = 220f;

    protected override void Build(Rect panel, UnlockFeaturePopup popup)
    {
        panel.Ribbon("Something new!");
        Image hero = panel.Hero("gift");
        DynamicImage picture = hero.With<DynamicImage>();
        (picture.Id, picture.image) = ("unlock", hero);
        popup.dynamicImageHolder = panel.With<DynamicImageHolder>();
        popup.dynamicImageHolder.dynamicImages.Add(picture);
        popup.bearFigure = AddFigure(hero, "bear");
        popup.deerFigure = AddFigure(hero, "deer").Hidden();

        popup.bodyTextHolder = panel.With<TextHolder>();
        popup.bodyTextHolder.textEl = panel.Text("", Look.Strong);
        popup.actionButton = panel.MainButton("Let's see!", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }

    private static Image AddFigure(Image hero, string picture) =>
        hero.Image(picture).Sized(FIGURE_SIZE, FIGURE_SIZE).At(Spot.BottomLeft, -FIGURE_SIZE * 0.8f, -20f);
}
