namespace Kestrane.Ombrix;

/// <summary>Something that a reel can stop on.</summary>
public sealed class SlotItem
{
    /// <summary>The name of the treasure; empty for nothing but coins.</summary>
    public string id = "";
    public Picture? sprite;

    /// <summary>In its place while an event runs that shows its treasures in a way of its own.</summary>
    public Picture? eventSprite;

    /// <summary>Seconds from the stop to the end, after a usual stop and after a slow one.</summary>
    public float delayTimeToContinue, slowDelayTimeToContinue;

    public Picture? Shown => eventSprite ?? sprite;

    public readonly SceneEvent OnStop = new(), OnCollect = new();
}
