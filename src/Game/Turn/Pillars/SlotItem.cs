namespace Kestrane.Ombrix;

/// <summary>An outcome on which a reel can stop.</summary>
public sealed class SlotItem
{
    /// <summary>The treasure's name; empty for an outcome that brings only coins.</summary>
    public string id = "";
    public Picture? sprite;

    /// <summary>The picture that replaces the usual one while an event runs that has its own.</summary>
    public Picture? eventSprite;

    /// <summary>Seconds from the stop to the end, after a usual stop and after a slow one.</summary>
    public float delayTimeToContinue, slowDelayTimeToContinue;

    public Picture? Shown => eventSprite ?? sprite;

    public readonly SceneEvent OnStop = new(), OnCollect = new();
}
