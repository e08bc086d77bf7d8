namespace Kestrane.Ombrix;

/// <summary>Says which island opens an event.</summary>
public sealed class UnlockPopup : PopUp
{
    [SceneData] internal Label what = null!;

    /// <param name="title">The event's title; empty when its picture has to suffice.</param>
    public void Name(string title) => what.Text = title.Length > 0 ? $"{title} opens on" : "This one opens on";
}
