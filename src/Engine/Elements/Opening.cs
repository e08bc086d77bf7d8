namespace Kestrane.Engine;

/// <summary>Lets presses through to the world, past everything on the window that lies below it.</summary>
public sealed class Opening : Component;
