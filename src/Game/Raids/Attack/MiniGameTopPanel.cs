namespace Kestrane.Ombrix;

/// <summary>Ways to other targets than the one that was found.</summary>
public sealed class MiniGameTopPanel : Component
{
    [SceneData] internal Button friends = null!, revenge = null!;

    public SceneEvent OnFriendsClick => friends.OnClick;
    public SceneEvent OnRevengeClick => revenge.OnClick;
}
