namespace Kestrane.Ombrix;

/// <summary>A building, which stands on the next free place of its island.</summary>
/// <param name="Yaw">The angle from the front, in degrees.</param>
internal sealed record PlannedBuilding(Mesh Mesh, float Yaw = 0f);
