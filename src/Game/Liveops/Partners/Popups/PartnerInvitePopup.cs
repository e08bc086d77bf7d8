namespace Kestrane.Ombrix;

/// <summary>The friends whom the player can invite as partners.</summary>
public sealed class PartnerInvitePopup : PopUp
{
    [SceneData] internal FriendItemContainer friends = null!;

    /// <summary>Shown to players who have no friends left to invite.</summary>
    [SceneData] internal Button? findFriends;

    /// <summary>Marks a friend as invited.</summary>
    public void ShowAsked(string id) => SceneObject.GetAllBelow<FriendTabItem>().FirstOrDefault(row => row.Id == id)?.OnFriendUnAvailable.Raise();
}
