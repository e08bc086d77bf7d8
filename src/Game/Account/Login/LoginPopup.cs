using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The login panel of a player whom a friend has invited, with that friend's picture and name.</summary>
public sealed class LoginPopup : PopUp
{
    [SceneData] internal LoginPanel panel = null!;
    [SceneData] internal Image avatar = null!;
    [SceneData] internal Label friendName = null!;

    public LoginPanel GetLoginPanel() => panel;

    public void Render(OtherPlayerInfo friend)
    {
        friendName.Text = Label.Escape(friend.Name ?? "");
        avatar.Picture = friend.Avatar ?? friend.DefaultAvatar;
        if (friend.Avatar == null)
            LoadAvatar(friend).Forget("Loading the inviting friend's picture");
    }

    private async Task LoadAvatar(OtherPlayerInfo friend) =>
        avatar.Picture = await Pictures.Of(Host).LoadSprite(friend.AvatarStr, friend.DefaultAvatar);
}
