/*
 * Builds the question for the player's age, which can't be dismissed; AgePopup reads the input and
 * switches the confirm button.
 */
namespace Kestrane.Ombrix;

[Asset("agePopup")]
internal sealed class AgeLayout : PopupLayout<AgePopup>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, AgePopup popup)
    {
        popup.ignoreBackButton = true;
        panel.Ribbon("One more thing");
        panel.Hero("cake");
        panel.Text("How old are you?", Look.Strong);
        popup.input = panel.Input("Age", Look.Strong with { Size = 72f }).Sized(300f, 140f).Background("input");
        // Digits can still be too many: 99999999999 doesn't fit an int, so AgePopup keeps the
        // confirm button disabled.
        popup.input.DigitsOnly = true;
        popup.confirmButton = panel.MainButton("Let's go!", Look.Green);
    }
}
