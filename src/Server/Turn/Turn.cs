namespace Kestrane.Server;

/// <summary>A turn that has been counted.</summary>
/// <param name="Bet">The bet; 0 in lite mode, where players can't choose one.</param>
/// <param name="Steps">The player's energy before the turn.</param>
internal sealed record Turn(string Id, TurnReply Reply, int Bet = 0, long Steps = 0) : ITransaction;
