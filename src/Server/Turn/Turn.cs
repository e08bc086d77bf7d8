namespace Kestrane.Server;

/// <summary>A turn that has been counted.</summary>
/// <param name="Bet">0 in lite mode, where none can be chosen.</param>
/// <param name="Steps">What the player had before it.</param>
internal sealed record Turn(string Id, TurnReply Reply, int Bet = 0, long Steps = 0) : ITransaction;
