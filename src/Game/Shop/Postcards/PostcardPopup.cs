namespace Kestrane.Ombrix;

/// <summary>A neighbour's postcard, as an advert: the player gets its prize after looking at it for a moment, and can close it at any time.</summary>
public sealed class PostcardPopup : PopUp
{
    [SceneData] internal float secondsToSee = 3f;
    [SceneData] internal Image island = null!;
    [SceneData] internal Card sender = null!;
    [SceneData] internal Label greeting = null!, signature = null!;

    /// <summary>Fills while the player looks at the postcard, and is then replaced by the button.</summary>
    [SceneData] internal fillAnimation reading = null!;
    [SceneData] internal Button thanks = null!;

    /// <summary>The player has looked at the postcard for <see cref="secondsToSee"/>.</summary>
    public bool WasSeen { get; private set; }

    public void Render(string name, string? avatar, string words, Picture? view)
    {
        (greeting.Text, signature.Text) = (words, Label.Escape(name));
        sender.ShowFace(avatar);
        if (view != null)
            island.Picture = view;
    }

    public override void Created()
    {
        base.Created();
        thanks.OnClick.Add(Close);
    }

    public override void Enabled()
    {
        base.Enabled();
        WasSeen = false;
        thanks.Hide();
        reading.Show();
        this.Animate(secondsToSee, Read, Curve.Linear);
    }

    private void Read(float share)
    {
        reading.Set(share, 1f);
        if (share < 1f || WasSeen)
            return;

        WasSeen = true;
        reading.Hide();
        thanks.PopIn();
    }
}
