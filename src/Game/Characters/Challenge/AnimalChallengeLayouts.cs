/*
 * Builds the popups of the animal challenge. AnimalInvitationLayout draws the shared invitation
 * with its unknown animal, timer chip and one button; the entry and reminder layouts derive from
 * it and supply just the texts. The info layout hands its rows to PointsLayout instead. The asset
 * ids have to equal the popup ids in AnimalChallengeManager, which looks the popups up by them.
 */
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The popup that shows an unknown animal in the dark.</summary>
internal abstract class AnimalInvitationLayout(string title, string text, string button) : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon(title, "ribbonAnimal");
        Image animal = panel.Hero("unknownAnimal").PictureId("stranger");
        animal.Color = Look.Silhouette;
        animal.Text("?", Look.BigNumber with { Size = 150f }).At(Spot.Middle, y: -20f);

        // Hidden until the popup raises OnUseTimer. The manager passes no timer for a scripted
        // challenge, so the chip has to be able to stay away.
        Rect time = panel.Chip().Hidden();
        popup.timeText = time.Text("", Look.Caption);
        popup.OnNoTimer.Add(time.Hide);
        popup.OnUseTimer.Add(time.Show);
        panel.Text(text, Look.Body).Sized(720f);
        popup.actionButton = panel.MainButton(button, Look.Orange).Breathes();
    }
}

[Asset("animal_challenge_entry_popup")]
internal sealed class AnimalChallengeEntryLayout()
    : AnimalInvitationLayout("Who is it?", "Somebody would like to build with you. Win paws, and find out who!", "Let's see!");

/// <summary>Reminds the player that they can pay for a step.</summary>
[Asset("animal_challenge_reminder_popup")]
internal sealed class AnimalChallengeReminderLayout()
    : AnimalInvitationLayout("Still waiting!", "You have enough paws for the next step.", "Let's go!");

/// <summary>Explains what tokens are for. Where they come from, the content says.</summary>
[Asset("animal_challenge_info_popup")]
internal sealed class AnimalChallengeInfoLayout() : PointsLayout(
    "Who is it?", "ribbonAnimal", "Got it!", ("corn", new EventTools().more),
    (Currencies.ANIMAL_TOKENS, "Paws bring the animal to light, step by step."), ("heart", "Pay the last step, and it builds with you for good."));
