/*
 * Fills in the title, button text and picture that RewardLayout leaves to its subclasses, for the
 * popup that hands out energy.
 */
namespace Kestrane.Ombrix;

/// <summary>Gives the player full energy at the end of the tutorial.</summary>
[Asset("refilledStepsTutorial")]
internal sealed class RefilledStepsLayout : RewardLayout<RewardClaimPopup>
{
    private const float HELMET_SIZE = 250f;

    protected override string Title => "You're a builder!";
    protected override string ButtonText => "Yay!";

    protected override void AddPicture(Rect stage, RewardClaimPopup popup)
    {
        // Sibling index 0 makes the helmet the stage's first child, whatever was added before it.
        Image helmet = stage.Image("helmet").Sized(HELMET_SIZE, HELMET_SIZE).PopsIn().PictureId("popup_image");
        (helmet.KeepsAspect, helmet.Transform.SiblingIndex) = (true, 0);
    }
}
