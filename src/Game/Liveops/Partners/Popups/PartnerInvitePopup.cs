namespace Kestrane.Ombrix;

public sealed class PartnerInvitePopup : PopUp
{
    [SceneData] internal FriendItemContainer friends = null!;

    /// <summary>Shown to players who have no friends left to invite.</summary>
    [SceneData] internal Button? findFriends;

    public void ShowAsked(string id) => SceneObject.GetAllBelow<FriendTabItem>().FirstOrDefault(row => row.Id == id)?.OnAsked.Raise();
}
