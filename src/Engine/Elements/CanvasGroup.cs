namespace Kestrane.Engine;

/// <summary>Fades and blocks everything below it at once.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1f;

    /// <summary>Off: presses on anything below it do nothing, and don't go through it either.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>On: presses go through everything below it, to whatever lies behind.</summary>
    public bool IgnoresPresses { get; set; }
}
