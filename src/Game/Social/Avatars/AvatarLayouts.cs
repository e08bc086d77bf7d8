namespace Kestrane.Ombrix;

/// <summary>Somebody in the light, on a panel of the village's blue.</summary>
internal static class Portraits
{
    private const float FACE_SIZE = 320f;

    public static Card Portrait(this Rect panel)
    {
        Rect place = panel.Area().Sized(FACE_SIZE * 1.3f, FACE_SIZE + 24f);
        place.Sunlight(FACE_SIZE);
        return place.Face(FACE_SIZE).At(Spot.Middle);
    }

    public static Label PortraitName(this Rect panel)
    {
        Label name = panel.Text("", Look.Strong with { Size = 60f });
        name.IsOneLine = true;
        return name;
    }

    /// <summary>One of the answers to somebody.</summary>
    public static BaseButton Answer(this Component parent, string id, string text, ButtonStyle style) =>
        parent.SmallButton(text, style, 340f).Named(id);
}

internal abstract class PortraitLayout<TPopup> : PopupLayout<TPopup> where TPopup : AvatarPopup, new()
{
    protected override float Width => 760f;

    protected override void Build(Rect panel, TPopup popup)
    {
        // Over the list in which the face was tapped.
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
        base.Build(panel, popup);
        popup.button = panel.SmallButton("Remove friend", Look.Grey, 400f);
    }
}

/// <summary>Somebody would like to be a friend.</summary>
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
        popup.buttons = [answers.Answer("dismiss", "No, thanks", Look.Grey), answers.Answer("accept", "Yes!", Look.Green)];
    }
}
