/*
 * Builds the popups about another player: a plain portrait, a friend's portrait with raid and
 * remove buttons, the question after a friend request, and the message after accepting one. Each
 * layout creates the controls and stores them in the popup's fields, and the popup's own code
 * fills them later. PortraitLayout holds what the first two share.
 */
namespace Kestrane.Ombrix;

internal abstract class PortraitLayout<TPopup> : PopupLayout<TPopup> where TPopup : AvatarPopup, new()
{
    protected override float Width => 760f;

    protected override void Build(Rect panel, TPopup popup)
    {
        // The popup opens over the list in which the face was tapped.
        popup.isCanBeOverlay = true;
        popup.avatarCard = panel.Portrait();
        popup.playerName = panel.PortraitName();
        popup.about = panel.Text("", Look.Body);
    }
}

[Asset("avatarPopup")]
internal sealed class AvatarLayout : PortraitLayout<AvatarPopup>;

[Asset("friendDeletePopup")]
internal sealed class FriendDeleteLayout : PortraitLayout<SocialAvatarWithButtonPopup>
{
    protected override void Build(Rect panel, SocialAvatarWithButtonPopup popup)
    {
        // The base call sets the portrait, name and about fields, which AvatarPopup.Render writes
        // to.
        base.Build(panel, popup);
        popup.raidButton = panel.MainButton("Raid next", Look.Orange);
        popup.button = panel.SmallButton("Remove friend", Look.Grey, 400f);
    }
}

[Asset("friendRequestApprovalPopup")]
internal sealed class FriendRequestApprovalLayout : PopupLayout<AvatarWithButtonPopup>
{
    protected override void Build(Rect panel, AvatarWithButtonPopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("New friend?", "ribbonBlue");
        popup.avatarCard = panel.Portrait();
        popup.avatarCard.Image("heart").Sized(110f, 110f).At(Spot.BottomRight, -8f, -8f).Breathes();
        popup.playerName = panel.PortraitName();
        panel.Text("would like to be your friend", Look.Body);
        Rect answers = panel.Row(gap: 24f);
        // FriendRequests compares the pressed id with "accept" and takes any other id as a
        // refusal, so the two must change together.
        popup.buttons = [answers.Answer("dismiss", "No, thanks", Look.Grey), answers.Answer("accept", "Yes!", Look.Green)];
    }
}

/// <summary>Shown after the player has accepted a friend request.</summary>
[Asset("newFriendMessage")]
internal sealed class NewFriendLayout : MessageLayout
{
    protected override void Fill(Rect card, TextPopup popup)
    {
        Image heart = card.Image("heart").Sized(110f, 110f);
        // FriendRequests passes the friend's name to Render, already escaped.
        popup.template = "{0} is your friend now!";
        popup.text = card.Text("", Look.Hint);
        popup.OnOpen.Add(heart.Beat);
        popup.OnOpen.Add(card.Sound("chord").Play);
    }
}
