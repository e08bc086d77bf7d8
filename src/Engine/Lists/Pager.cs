namespace Kestrane.Engine;

/// <summary>Pages side by side, each as large as the pager. A swipe, or a call, goes from one to the next.</summary>
public sealed class Pager : Component
{
    public ScrollView ScrollView { get; }
    public int Page { get; }

    /// <summary>The page shown first, without a motion.</summary>
    public int StartingPage { get; set; }

    /// <summary>Raised with the new page as soon as it is chosen, before the content has arrived there.</summary>
    public SceneEvent<int> OnPageChange { get; }

    /// <summary>A new page after the others.</summary>
    public Rect AddPage() => throw null!;

    /// <summary>Raises <see cref="OnPageChange"/> before it returns. A page that doesn't exist is ignored.</summary>
    public void ChangePage(int page) { }
}
