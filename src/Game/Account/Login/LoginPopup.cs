using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The login panel for a player whom a friend has invited, with the friend's picture and name.</summary>
public sealed class LoginPopup : PopUp
{
    [SceneData] internal LoginPanel panel = null!;
    [SceneData] internal Card avatarCard = null!;
    [SceneData] internal Label friendName = null!;

    public LoginPanel GetLoginPanel() => panel;

    public void Render(OtherPlayerInfo friend)
    {
        friendName.Text = Label.Escape(friend.Name ?? "");
        if (friend.Avatar != null)
            avatarCard.SetImage(friend.Avatar);
        else
            avatarCard.ShowFace(friend.AvatarStr, friend.DefaultAvatar);
    }
}
