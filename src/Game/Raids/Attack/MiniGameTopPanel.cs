namespace Kestrane.Ombrix;

/// <summary>Ways to other targets than the one that was found.</summary>
public sealed class MiniGameTopPanel : Component
{
    [SceneData] internal Button friends = null!, revenge = null!, facebook = null!;

    public SceneEvent OnFriendsClick => friends.OnClick;
    public SceneEvent OnRevengeClick => revenge.OnClick;
    public SceneEvent OnFaceBookClick => facebook.OnClick;

    /// <summary>Who has no friends to attack can bring some along, where that is possible.</summary>
    public void Render(bool hasFriends, bool canConnect)
    {
        friends.SceneObject.SetActive(hasFriends || !canConnect);
        facebook.SceneObject.SetActive(!hasFriends && canConnect);
    }
}
