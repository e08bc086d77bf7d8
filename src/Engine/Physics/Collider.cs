namespace Kestrane.Engine;

/// <summary>What rays hit and bodies touch. A trigger is only felt, and lets everything through.</summary>
public sealed class Collider : Component
{
    /// <summary>A box of that size, with the object in its middle.</summary>
    public Vector3 Size { get; set; }
    public bool IsTrigger { get; set; }

    /// <summary>Raised on a trigger with the other collider when that comes in.</summary>
    public SceneEvent<Collider> OnEnter { get; }
}
