namespace Kestrane.Server;

/// <summary>What pillars reveal, and how often.</summary>
/// <param name="Ahead">How many outcomes the game knows in advance.</param>
/// <param name="First">The first outcomes of each player, in this order.</param>
/// <param name="Usual">The pack: how often each outcome is in it.</param>
/// <param name="Lite">The pack in lite mode.</param>
/// <param name="LiteSteps">Steps that lite mode brings.</param>
internal sealed record OutcomesFile(
    int Ahead, List<string> First, Dictionary<string, int> Usual, Dictionary<string, int> Lite, int LiteSteps);
