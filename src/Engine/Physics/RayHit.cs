namespace Kestrane.Engine;

public readonly record struct RayHit(Collider Collider, Vector3 Point);
