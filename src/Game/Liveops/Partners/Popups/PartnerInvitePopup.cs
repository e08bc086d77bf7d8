namespace Kestrane.Ombrix;

/// <summary>Friends who could build with the player.</summary>
public sealed class PartnerInvitePopup : PopUp
{
    [SceneData] internal FriendItemContainer friends = null!;

    /// <summary>For those who have none, or none left.</summary>
    [SceneData] internal Button? findFriends;

    /// <summary>The request is on its way.</summary>
    public void ShowAsked(string id) => SceneObject.GetAllBelow<FriendTabItem>().FirstOrDefault(row => row.Id == id)?.OnFriendUnAvailable.Raise();
}
