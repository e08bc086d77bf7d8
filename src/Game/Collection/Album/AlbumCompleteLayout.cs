/*
 * Builds the picture of the full-album prize: a chest that swaps its closed picture for an open
 * one while a curve scales it, and a badge that starts hidden. Both the badge and its image holder
 * are stored in the popup, whose Render shows or hides the badge and loads its pictures, so they
 * must be set here first.
 */
namespace Kestrane.Ombrix;

/// <summary>The prize for the full album, in a golden chest.</summary>
[Asset("albumComplete")]
internal sealed class AlbumCompleteLayout : RewardLayout<AlbumCompletePopup>
{
    private const float BADGE_SIZE = 190f;

    protected override string Title => "Album complete!";
    protected override float SecondsToPrizes => 0.7f;

    protected override void AddPicture(Rect stage, AlbumCompletePopup popup)
    {
        popup.headerTMP = popup.ribbonText;
        Rect place = stage.Area().Sized(PICTURE_SIZE, PICTURE_SIZE);
        Image chest = place.Image("chestGold").Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Middle).PictureId("popup_image");
        Picture closed = chest.Picture!, open = stage.Host.Assets.GetPicture("chestGoldOpen");
        chest.With<Animator>().State("Open", SecondsToPrizes)
            .At(0f, () => Change(open, closed))
            .Track(chest.SetScale, new Curve((0f, 0.5f), (0.5f, 1f), (0.8f, 0.88f), (1f, 1.08f)))
            .At(SecondsToPrizes, () => Change(closed, open));

        Image badge = place.Plate(BADGE_SIZE).At(Spot.BottomRight, -70f, -10f).PopsIn().Hidden();
        badge.Image("Cards/card_10_9").Sized(BADGE_SIZE * 0.72f, BADGE_SIZE * 0.72f).At(Spot.Middle, y: 6f).PictureId("badge", orFirst: true);
        (popup.midChaseBadgeHolder, popup.midChaseDynamicImageHolder) = (badge, badge.With<DynamicImageHolder>());

        // The album may have its own picture for the chest.
        void Change(Picture from, Picture to)
        {
            // Swaps only the picture it expects: once another one has been put into the chest,
            // neither the step at 0 nor the one at 0.7 seconds replaces it.
            if (chest.Picture == from)
                chest.Picture = to;
        }
    }
}
