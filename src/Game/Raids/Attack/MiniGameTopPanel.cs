namespace Kestrane.Ombrix;

/// <summary>Buttons for other targets than the one that was found.</summary>
public sealed class MiniGameTopPanel : Component
{
    [SceneData] internal Button friends = null!, revenge = null!, facebook = null!;

    public SceneEvent OnFriendsClick => friends.OnClick;
    public SceneEvent OnRevengeClick => revenge.OnClick;
    public SceneEvent OnFaceBookClick => facebook.OnClick;

    /// <summary>Who has no friends to attack can bring some along, where that is possible.</summary>
    /// <param name="hasChoice">There are islands to choose from, a friend's or others.</param>
    public void Render(bool hasChoice, bool hasFriends, bool canConnect)
    {
        friends.SceneObject.SetActive(hasChoice || !canConnect);
        facebook.SceneObject.SetActive(!hasFriends && canConnect);
    }
}
