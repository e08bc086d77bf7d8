namespace Kestrane.Ombrix;

/// <summary>A building, to be put on the next free place of its island.</summary>
/// <param name="Yaw">Away from the front, in degrees.</param>
internal sealed record PlannedBuilding(Mesh Mesh, float Yaw = 0f);
