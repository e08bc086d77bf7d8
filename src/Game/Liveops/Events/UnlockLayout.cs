/*
 * Builds the popup's views and hands those that change later to the popup's fields, so
 * UnlockPopup.Name needs this to have run first.
 */
namespace Kestrane.Ombrix;

/// <summary>Opens after a press on a padlock, and says which island opens the event.</summary>
[Asset("Unlock_Popups")]
internal sealed class UnlockLayout : PopupLayout<UnlockPopup>
{
    /// <summary>
    /// The picture leaves (300 - 210) / 2 = 45 units of plate on each side, before Build shifts it
    /// by 6.
    /// </summary>
    private const float PLATE_SIZE = 300f, PICTURE_SIZE = 210f;

    protected override void Build(Rect panel, UnlockPopup popup)
    {
        panel.Ribbon("Coming soon!");
        Rect stage = panel.Area().Sized(700f, 380f);
        stage.Sunlight(380f);
        Image plate = stage.Plate(PLATE_SIZE).At(Spot.Middle);
        Image thing = plate.Image("gift").Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Middle, y: 6f).PictureId("badge", orFirst: true);
        thing.KeepsAspect = true;
        plate.Image("lock").Sized(96f, 96f).At(Spot.BottomRight, 4f, 4f);

        // UnlockPopup.Name sets these same words for an empty title, so change both together.
        popup.what = panel.Text("This one opens on", Look.Body);
        popup.bodyTextHolder = panel.With<TextHolder>();
        popup.bodyTextHolder.textEl = panel.Text("", Look.Heading);
        popup.bodyTextHolder.template = "Island {0}";
        popup.actionButton = panel.MainButton("Great!", Look.Green);
        popup.buttonTMP = popup.actionButton.Label;
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
