namespace Kestrane.Ombrix;

/// <summary>Reminds the player that their coins pay for the rest of the island.</summary>
[Asset("buildReminderPopup")]
internal sealed class BuildReminderLayout : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Time to build!");
        panel.Hero("island");
        panel.Text("You have enough coins to finish your island.", Look.Body).Sized(760f);
        popup.actionButton = panel.MainButton("To my island", Look.Orange).Breathes();
    }
}
