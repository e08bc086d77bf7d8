namespace Kestrane.Ombrix;

/// <summary>Buttons by which the player chooses another target than the one that was found.</summary>
public sealed class MiniGameTopPanel : Component
{
    private const float PALE = 0.5f;

    [SceneData] internal Button friends = null!, revenge = null!, facebook = null!;

    public SceneEvent OnFriendsClick => friends.OnClick;
    public SceneEvent OnRevengeClick => revenge.OnClick;
    public SceneEvent OnFaceBookClick => facebook.OnClick;

    /// <summary>The button is pale while nobody has raided the player; a press then explains that.</summary>
    public void ShowRevenge(bool isPossible) => revenge.WithOne<CanvasGroup>().Alpha = isPossible ? 1f : PALE;

    /// <summary>Players without friends to attack can connect Facebook to find some, where that is possible.</summary>
    /// <param name="hasChoice">Whether there are islands to choose from, of friends or others.</param>
    public void Render(bool hasChoice, bool hasFriends, bool canConnect)
    {
        friends.SceneObject.SetActive(hasChoice || !canConnect);
        facebook.SceneObject.SetActive(!hasFriends && canConnect);
    }
}
