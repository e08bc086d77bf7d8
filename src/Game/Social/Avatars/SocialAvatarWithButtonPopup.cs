namespace Kestrane.Ombrix;

/// <summary>A friend's face, and what to do about them.</summary>
public sealed class SocialAvatarWithButtonPopup : AvatarPopup
{
    [SceneData] internal Button button = null!, raidButton = null!;

    public readonly SceneEvent OnButtonClicked = new();

    /// <summary>The player would like the next raid to go there.</summary>
    public readonly SceneEvent OnRaidChosen = new();

    public override void Created()
    {
        base.Created();
        button.OnClick.Add(OnButtonClicked.Raise);
        raidButton.OnClick.Add(ChooseRaid);
    }

    public override void Enabled()
    {
        base.Enabled();
        raidButton.Show();
    }

    private void ChooseRaid()
    {
        raidButton.Hide();
        about.Text = "Your next raid goes there!";
        about.Show();
        OnRaidChosen.Raise();
    }
}
