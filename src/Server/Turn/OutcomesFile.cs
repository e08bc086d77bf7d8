namespace Kestrane.Server;

/// <summary>The outcomes of pillars, and how often they come.</summary>
/// <param name="Ahead">The number of outcomes that the game knows in advance.</param>
/// <param name="First">The first outcomes of each player, in this order.</param>
/// <param name="Usual">The pack, with the number of each outcome in it.</param>
/// <param name="Lite">The pack in lite mode.</param>
/// <param name="LiteSteps">The energy of the lite mode.</param>
internal sealed record OutcomesFile(
    int Ahead, List<string> First, Dictionary<string, int> Usual, Dictionary<string, int> Lite, int LiteSteps)
{
    /// <summary>Returns the file itself.</summary>
    /// <exception cref="InvalidDataException">Nobody would get past the loading screen.</exception>
    public OutcomesFile Checked() => Ahead < 1 ? throw new InvalidDataException("\"ahead\" is at least 1")
        : new[] { Usual, Lite }.Any(pack => pack.Values.Sum() < 1 || pack.Values.Min() < 0)
            ? throw new InvalidDataException("A pack holds something, and nothing less than 0 times")
        : this;
}
