/*
 * Builds the rules popup with a closing line for each board; DiceEventInfoPopup.Render shows the
 * one that fits.
 */
namespace Kestrane.Ombrix;

[Asset("diceInfoPopup")]
internal sealed class DiceEventInfoLayout : PopupLayout<DiceEventInfoPopup>
{
    protected override void Build(Rect panel, DiceEventInfoPopup popup)
    {
        panel.Ribbon("Picnic time!", "ribbonDice");
        panel.Point(Currencies.DICE_THROWS, "Throw the dice and walk around the blanket.", out Image dice);
        panel.Point(Currencies.DICE_BERRIES, "Berries fill the bar. Each goal brings a prize.", out Image berry);
        popup.bgRegular = panel.Point("cake", "Reach the last goal, and the cake is yours!", out Image cake);
        // Starts hidden, so the popup opens with the cake's line unless Render says golden.
        popup.bgGolden = panel.Point("crown", "The golden board pays more, for as long as the picnic lasts!", out Image crown).Hidden();
        // The ids mark which pictures can be exchanged for the event's own; the ones named here
        // are the defaults.
        dice.PictureId("currency_sprite");
        berry.PictureId("DG");
        cake.PictureId("popup_image");
        crown.PictureId("golden_board");
        panel.MainButton("Let's go!", Look.Green).OnClick.Add(popup.Close);
    }
}
