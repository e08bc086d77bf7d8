namespace Kestrane.Engine;

/// <summary>Fades and blocks everything below it at once.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; }
    public bool IsInteractable { get; set; }
}
