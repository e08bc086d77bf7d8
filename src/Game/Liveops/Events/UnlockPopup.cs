namespace Kestrane.Ombrix;

/// <summary>Says from which island on an event is open.</summary>
public sealed class UnlockPopup : PopUp
{
    [SceneData] internal Label what = null!;

    /// <param name="title">Of the event; without one, its picture has to do.</param>
    public void Name(string title) => what.Text = title.Length > 0 ? $"{title} opens on" : "This one opens on";
}
