namespace Kestrane.Engine;

/// <summary>
/// Takes presses on its rectangle or, in the world, on its collider. A press that is released on it is a click;
/// one that turns into scrolling is none.
/// </summary>
public sealed class Button : Component
{
    /// <summary>A new one in its place drops all listeners, those of the layout too.</summary>
    public SceneEvent OnClick { get; set; }

    /// <summary>Off: it shows its disabled look, and presses on it do nothing.</summary>
    public bool IsInteractable { get; set; }
    public Label? Label { get; }

    /// <summary>As if the player had pressed it: does nothing while it is hidden or not interactable.</summary>
    public void Click() { }
}
