namespace Kestrane.Ombrix;

/// <summary>A building and its place on the island.</summary>
/// <param name="Picture">Stands for it on panels.</param>
/// <param name="Yaw">Away from the front, in degrees.</param>
internal sealed record PlannedBuilding(string Picture, Mesh Mesh, float X, float Z, float Yaw = 0f);
