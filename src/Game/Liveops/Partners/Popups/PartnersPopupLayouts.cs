namespace Kestrane.Ombrix;

/// <summary>Explains the event, and leads to the houses.</summary>
[Asset("partnersInfoPopup")]
internal sealed class PartnersInfoLayout() : PointsLayout(
    "Barn raising", "ribbonPartners", "Let's build!", ("handshake", "Build barns, each with a friend."),
    (Currencies.PARTNERS_SPINS, "Spin the wheel to bring planks."),
    (Currencies.PARTNERS_POINTS, "Your friends bring some too, even while you are away."));

/// <summary>Celebrates that all houses are finished.</summary>
[Asset("partnersCompletePopup")]
internal sealed class PartnersCompleteLayout : PopupLayout<PartnersCompletePopup>
{
    protected override void Build(Rect panel, PartnersCompletePopup popup)
    {
        panel.Ribbon("All built!", "ribbonPartners");
        panel.Hero("beaver");
        panel.Text("Every barn stands, thanks to good friends.", Look.Body);
        popup.grandPrize = panel.Prizes(150f);
        panel.MainButton("Hooray!", Look.Green).OnClick.Add(popup.Close);
    }
}

/// <summary>Asks the player to accept or decline a partnership request.</summary>
[Asset("partners_Approve_Popup")]
internal sealed class PartnersApproveLayout : PopupLayout<AvatarWithButtonPopup>
{
    protected override void Build(Rect panel, AvatarWithButtonPopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("Build together?", "ribbonPartners");
        popup.avatarCard = panel.Portrait();
        popup.avatarCard.Image(Currencies.PARTNERS_POINTS).Sized(110f, 110f).At(Spot.BottomRight, -8f, -8f).Breathes();
        popup.playerName = panel.PortraitName();
        Label words = panel.Text("would like to build a barn with you", Look.Body);
        popup.activity = panel.Text("", Look.Small);
        popup.OnUserAvailable.Add(() => words.Text = "would like to build a barn with you");
        popup.OnUserUnavailable.Add(() => words.Text = "is already building with others");
        Rect answers = panel.Row(gap: 24f);
        popup.buttons = [answers.Answer("dismiss", "No, thanks", Look.Grey), answers.Answer("accept", "Yes!", Look.Green)];
    }
}
