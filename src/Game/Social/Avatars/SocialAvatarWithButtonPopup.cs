namespace Kestrane.Ombrix;

/// <summary>A friend's portrait, with buttons to raid or remove them.</summary>
public sealed class SocialAvatarWithButtonPopup : AvatarPopup
{
    [SceneData] internal Button button = null!, raidButton = null!;

    public readonly SceneEvent OnButtonClicked = new();

    /// <summary>Raised when the player chooses this friend for the next raid.</summary>
    public readonly SceneEvent OnRaidChosen = new();

    public override void Created()
    {
        base.Created();
        button.OnClick.Add(OnButtonClicked.Raise);
        raidButton.OnClick.Add(ChooseRaid);
    }

    /// <param name="data">With "canBeRaided".</param>
    public override void Render(Dictionary<string, object?> data)
    {
        base.Render(data);
        raidButton.SceneObject.SetActive(data.GetValueOrDefault("canBeRaided") is true);
    }

    private void ChooseRaid()
    {
        raidButton.Hide();
        about.Text = "Your next raid goes there!";
        about.Show();
        OnRaidChosen.Raise();
    }
}
