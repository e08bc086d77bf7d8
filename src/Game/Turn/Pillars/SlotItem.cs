namespace Kestrane.Ombrix;

/// <summary>Something that a reel can stop on.</summary>
public sealed class SlotItem
{
    /// <summary>The name of the treasure; empty for nothing but coins.</summary>
    public string id = "";
    public Picture? sprite;

    /// <summary>Seconds from the stop to the end, after a usual stop and after a slow one.</summary>
    public float delayTimeToContinue, slowDelayTimeToContinue;

    public readonly SceneEvent OnStop = new(), OnCollect = new();
}
