namespace Kestrane.Ombrix;

/// <summary>Another player's face, and one thing to do about them.</summary>
public sealed class SocialAvatarWithButtonPopup : AvatarPopup
{
    [SceneData] internal Button button = null!;

    public readonly SceneEvent OnButtonClicked = new();

    public override void Created()
    {
        base.Created();
        button.OnClick.Add(OnButtonClicked.Raise);
    }
}
