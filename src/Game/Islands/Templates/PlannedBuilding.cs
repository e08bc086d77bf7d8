namespace Kestrane.Ombrix;

/// <summary>A building, to be put on the next free place of its island.</summary>
/// <param name="Picture">Stands for it on panels: a name below "Buildings".</param>
/// <param name="Yaw">Away from the front, in degrees.</param>
internal sealed record PlannedBuilding(string Picture, Mesh Mesh, float Yaw = 0f);
