namespace Kestrane.Server;

/// <summary>How good rivals are.</summary>
/// <param name="First">The usual score of players who have none yet.</param>
/// <param name="Shares">Of a player's usual score, what each rival has at the end; the best one first.</param>
internal sealed record RivalsFile(int First, List<double> Shares);
