/*
 * Builds the invite popup's view and fills the fields that InvitePopup works with later. The stage
 * at the top holds two views in the same place, the guests and the explanation, of which one is
 * visible at a time. The gift area and round text start empty and get their content from
 * InvitePopup.Render. The info button switches the stage, and closing the popup switches it back.
 */
namespace Kestrane.Ombrix;

/// <summary>The invite popup, with the rewards on cards and the progress towards the next one.</summary>
[Asset("invitePopup")]
internal sealed class InviteLayout : PopupLayout<InvitePopup>
{
    /// <summary>
    /// With cards 146 wide and gaps of 12, a full line takes 5 * 146 + 4 * 12 = 778. InvitePopup
    /// shows at most 10 gifts, so there are never more than two lines.
    /// </summary>
    private const int GIFTS_IN_A_LINE = 5;
    private const float STAGE_HEIGHT = 300f, LETTER_SIZE = 230f, GUEST_SIZE = 190f, GUEST_PLACE = 226f, GUEST_TILT = 9f;
    private const float INNER_WIDTH = Panels.POPUP_WIDTH - 2f * 64f;

    /// <summary>Explains how an invitation leads to a reward.</summary>
    private static readonly (string Picture, string Text)[] steps =
    [
        ("invite", "Send your link to a friend in your world."), ("boat", "Your friend comes and builds along."),
        ("gift", "A busy friend brings you a gift."),
    ];

    protected override void Build(Rect panel, InvitePopup popup)
    {
        panel.Ribbon("Bring a friend!", "ribbonBlue");
        Rect stage = panel.Area().Sized(INNER_WIDTH, STAGE_HEIGHT);
        Rect scene = AddGuests(stage), explanation = AddSteps(stage);
        popup.infoButton = panel.RoundButton(Look.Info).At(Spot.TopLeft, -20f, -28f);
        popup.infoButton.IsSwitch = true;
        popup.infoButton.OnClick.Add(() => Explain(!explanation.SceneObject.IsActive));
        // Brings the guests back, so that the next opening doesn't start with the explanation.
        popup.OnClose.Add(() => Explain(isOn: false));

        popup.gifts = panel.Lines(GIFTS_IN_A_LINE, gap: 12f, lineGap: 12f);
        // InvitePopup.Render creates the cards from this layout inside popup.gifts, so both must
        // be set before the first Render.
        popup.giftLayout = new InviteGiftLayout();

        Rect last = panel.Row(gap: 24f, padding: new(32f, 8f, 32f, 16f)).Sized(INNER_WIDTH).Background("cardGold");
        popup.roundText = last.Area().Grow().Text("", Look.Strong with { Align = Spot.Left }).At(Spot.Left);
        popup.grandPrize = last.PrizesWithin(104f, 420f);

        popup.bar = panel.Add(new GaeBarLayout("Blue", "handshake", width: 700f, hasStops: false, isFlat: false));
        // The messenger button is left null here, which InvitePopup allows for wherever it uses
        // that button.
        popup.generalInviteButton = panel.MainButton("Invite", Look.Green);
        (popup.startProgressionDelay, popup.barPrizeClaimedDelay) = (Gestures.MOMENT_TO_LOOK, 1f);
        // InvitePopup raises this after startProgressionDelay and only if the popup is still
        // active, so closing it early makes no sound.
        popup.OnBeginPrizeUpdate.Add(panel.Sound("count").Play);

        void Explain(bool isOn)
        {
            explanation.SceneObject.SetActive(isOn);
            scene.SceneObject.SetActive(!isOn);
        }
    }

    private static Rect AddGuests(Rect stage)
    {
        Rect scene = stage.Area().Fill();
        scene.Sunlight(STAGE_HEIGHT * 0.9f);
        // The sign mirrors place and tilt: the rabbit stands at -226 with an angle of -9, the
        // penguin at 226 with 9.
        foreach ((string guest, float side) in new[] { ("rabbit", -1f), ("penguin", 1f) })
        {
            Image face = scene.Image(guest).Sized(GUEST_SIZE, GUEST_SIZE).At(Spot.Middle, side * GUEST_PLACE, -20f).Breathes();
            face.Transform.LocalAngles = new Vector3(0f, 0f, side * GUEST_TILT);
        }

        scene.Image("invite").Sized(LETTER_SIZE, LETTER_SIZE).At(Spot.Middle, y: 16f).Stirs().PictureId("popup_image");
        return scene;
    }

    /// <summary>
    /// The list starts hidden while the scene starts visible, which is the state that the toggle in
    /// Build relies on.
    /// </summary>
    private static Rect AddSteps(Rect stage)
    {
        Rect list = stage.Column(gap: 12f, align: Spot.Left).At(Spot.Middle).PopsIn().Hidden();
        foreach ((string picture, string text) in steps)
        {
            Rect step = list.Row(gap: 24f);
            step.Image(picture).Sized(84f, 84f);
            step.Text(text, Look.Body);
        }

        return list;
    }
}
