namespace Kestrane.Ombrix;

/// <summary>An animal presents the feature or prize that the player has unlocked.</summary>
[Asset("unlockFeaturePopup")]
internal sealed class UnlockFeatureLayout : PopupLayout<UnlockFeaturePopup>
{
    private const float FIGURE_SIZE = 420f, PLATE_SIZE = 290f, PICTURE_SIZE = 200f, PRIZE_SIZE = 150f;

    protected override void Build(Rect panel, UnlockFeaturePopup popup)
    {
        panel.Ribbon("Something new!");
        Rect stage = panel.Area().Sized(700f, FIGURE_SIZE);
        stage.Sunlight(FIGURE_SIZE);
        popup.bearFigure = AddFigure(stage, new BearLayout());
        popup.deerFigure = AddFigure(stage, new FoxLayout()).Hidden();

        Image plate = stage.Plate(PLATE_SIZE).At(Spot.BottomRight, 30f, -8f);
        Image thing = plate.Image("gift").Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Middle, y: 6f).PictureId("unlock");
        thing.KeepsAspect = true;

        popup.bodyTextHolder = panel.With<TextHolder>();
        popup.bodyTextHolder.textEl = panel.Text("", Look.Strong);
        popup.prizes = panel.Prizes(PRIZE_SIZE);
        popup.actionButton = panel.MainButton("Great!", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }

    private static Image AddFigure(Rect stage, AnimalLayout animal)
    {
        Image figure = stage.Add<Image>().Sized(FIGURE_SIZE, FIGURE_SIZE).At(Spot.Left, -10f);
        (figure.Picture, figure.KeepsAspect) = (animal.Portrait, true);
        return figure;
    }
}
