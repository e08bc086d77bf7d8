namespace Kestrane.Server;

/// <summary>Draws entries at random, by their weights.</summary>
internal static class Lots
{
    /// <param name="weight">An entry with twice the weight is drawn twice as often.</param>
    public static T Draw<T>(this Random random, IReadOnlyCollection<T> lots, Func<T, double> weight)
    {
        double left = random.NextDouble() * lots.Sum(weight);
        foreach (T lot in lots)
        {
            if ((left -= weight(lot)) < 0)
                return lot;
        }
        return lots.Last();
    }
}
