namespace Kestrane.Ombrix;

/// <summary>Asks for consent. Yes and no look the same, so that the player isn't pushed to either.</summary>
[Asset("consentPopup")]
internal sealed class ConsentLayout : PopupLayout<ConsentPopup>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, ConsentPopup popup)
    {
        panel.Ribbon("Your data");
        panel.Hero("shield");
        panel.Text(
            "May we use how you play to choose adverts for you, and to learn what brought you here?\nYou can change it in the settings.", Look.Body);
        Rect answers = panel.Row(gap: 24f);
        popup.denyButton = answers.SmallButton("No", Look.Blue, width: 340f);
        popup.acceptButton = answers.SmallButton("Yes", Look.Blue, width: 340f);
        popup.chooseButton = panel.SmallButton("Let me choose", Look.Grey, width: 440f);
    }
}

[Asset("consentChoicePopup")]
internal sealed class ConsentChoiceLayout : PopupLayout<ConsentPopup>
{
    private const float WIDTH = 780f;

    protected override void Build(Rect panel, ConsentPopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("Your data");
        panel.Text("How you play may be used for", Look.Body);
        Rect switches = panel.Column(gap: 14f).Sized(WIDTH);

        // Switches without an id aren't saved until the player presses the button.
        popup.purposes = [switches.Switch("", "target", "Adverts that suit you"), switches.Switch("", "map", "What brought you here")];
        popup.saveButton = panel.MainButton("Save", Look.Green);
    }
}
