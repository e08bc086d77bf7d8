namespace Kestrane.Server;

/// <summary>The strength of the rivals in contests.</summary>
/// <param name="First">The usual score of players who haven't finished a contest yet.</param>
/// <param name="Shares">The final score of each rival as a fraction of the player's usual score, the best one first.</param>
internal sealed record RivalsFile(int First, List<double> Shares)
{
    /// <summary>Adapts <see cref="Shares"/> to another number of rivals: the best, the worst, and the others evenly between them.</summary>
    public List<double> SharesOf(int rivals) =>
    [
        .. Enumerable.Range(0, rivals).Select(place =>
        {
            double at = rivals > 1 ? place * (Shares.Count - 1d) / (rivals - 1) : 0;
            int better = (int)at;
            return double.Lerp(Shares[better], Shares[Math.Min(better + 1, Shares.Count - 1)], at - better);
        }),
    ];
}
