/*
 * Builds the popups about invited friends and link senders, and the short invite message. The
 * asset names are the keys by which InvitedFriendsManager, LinkSenderManager and InviteManager
 * find them, so a name must change in both places. A layout only creates the parts and assigns
 * them to the popup's fields; the managers render avatars, names and prizes into them afterwards.
 * The request popup also changes while it is open, through the popup's availability events.
 */
namespace Kestrane.Ombrix;

[Asset("friendJoinedPopup")]
internal sealed class FriendJoinedLayout : PopupLayout<AvatarWithButtonPopup>
{
    protected override void Build(Rect panel, AvatarWithButtonPopup popup)
    {
        panel.Cheers();
        panel.Ribbon("Look who's here!", "ribbonBlue");
        popup.avatarCard = panel.Portrait();
        popup.avatarCard.Image("boat").Sized(130f, 130f).At(Spot.BottomRight, -24f, -12f).Breathes();
        popup.playerName = panel.PortraitName();
        panel.Text("came by your link", Look.Body);
        // InvitedFriendsManager closes the popup on any button and ignores the key "welcome".
        popup.buttons = [panel.Answer("welcome", "Welcome!", Look.Green)];
    }
}

/// <summary>
/// The picture between the two portraits never changes here, so the third part of the pair is
/// discarded, while InviteRequestLayout keeps it to swap the picture.
/// </summary>
[Asset("inviteApprovedPopup")]
internal sealed class InviteApprovedLayout : PopupLayout<AvatarWithButtonPopup>
{
    protected override void Build(Rect panel, AvatarWithButtonPopup popup)
    {
        panel.Cheers();
        panel.Ribbon("You are friends!", "ribbonBlue");
        (popup.playerCard, popup.avatarCard, _) = panel.Pair("heart");
        popup.playerName = panel.PortraitName();
        panel.Text("builds beside you now", Look.Body);
        popup.buttons = [panel.Answer("great", "Great!", Look.Green)];
    }
}

/// <summary>Shows the sender of the link by which the player has come, and asks whether to become friends.</summary>
[Asset("inviteRequestPopup")]
internal sealed class InviteRequestLayout : PopupLayout<AvatarWithButtonPopup>
{
    protected override void Build(Rect panel, AvatarWithButtonPopup popup)
    {
        Particles confetti = panel.Confetti();
        panel.Ribbon("An invitation!", "ribbonBlue");
        (popup.playerCard, popup.avatarCard, Image sign) = panel.Pair("invite");
        popup.playerName = panel.PortraitName();
        Label words = panel.Text("", Look.Body);
        Rect answers = panel.Row(gap: 24f);
        // LinkSenderManager compares the key with "decline" and takes any other answer as
        // acceptance, so a further button would accept too.
        popup.buttons = [answers.Answer("decline", "No, thanks", Look.Grey), answers.Answer("accept", "Yes!", Look.Green)];

        // The answer buttons disappear once the players are friends.
        CanvasGroup choice = answers.With<CanvasGroup>();
        // The text is empty until one of these events comes. LinkSenderManager sets the
        // availability to false before opening the popup, and to true once the sender is a friend,
        // then closes it after 1.6 seconds.
        popup.OnUserUnavailable.Add(() => Show("would love to have you as a friend", "invite", hasChoice: true));
        popup.OnUserAvailable.Add(() => Show("is your friend now!", "heart", hasChoice: false));
        popup.OnUserAvailable.Add(sign.Beat);
        popup.OnUserAvailable.Add(panel.Sound("chord").Play);
        popup.OnUserAvailable.Add(confetti.Play);

        // Opacity and interactability change together, as buttons that are merely transparent
        // could still be pressed.
        void Show(string text, string picture, bool hasChoice)
        {
            words.Text = text;
            sign.Picture = sign.Host.Assets.GetPicture(picture);
            (choice.Alpha, choice.IsInteractable) = (hasChoice ? 1f : 0f, hasChoice);
        }
    }
}

/// <summary>The reward for an invited friend. It has no close button, as collecting is the only choice.</summary>
[Asset("inviteRewardPopup")]
internal sealed class InviteRewardLayout : PopupLayout<AvatarWithRewardsPopup>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, AvatarWithRewardsPopup popup)
    {
        panel.Cheers();
        panel.Ribbon("A gift for you!", "ribbonBlue");
        popup.avatarCard = panel.Portrait();
        popup.avatarCard.Image("gift").Sized(130f, 130f).At(Spot.BottomRight, -24f, -12f).Breathes();
        popup.playerName = panel.PortraitName();
        panel.Text("has built a lot, and brings you this", Look.Body);
        popup.prizePanel = panel.Prizes(170f);
        // The button only closes the popup. The closing is what makes InvitedFriendsManager grant
        // the reward.
        popup.buttons = [panel.Answer("collect", "Collect", Look.Green)];
    }
}

/// <summary>A short message, for example that the link was copied.</summary>
[Asset("inviteMessage")]
internal sealed class InviteMessageLayout : MessageLayout
{
    protected override float SecondsToRead => 2.4f;

    /// <summary>
    /// The text starts empty and is set by InviteManager.Tell, which also brings failure notices
    /// here, so the picture has to suit both.
    /// </summary>
    protected override void Fill(Rect card, TextPopup popup)
    {
        card.Image("invite").Sized(110f, 110f);
        popup.text = card.Text("", Look.Hint);
    }
}
