namespace Kestrane.Server;

/// <summary>Names a building of the player's island.</summary>
internal sealed record BuildingRequest(string ItemId);
