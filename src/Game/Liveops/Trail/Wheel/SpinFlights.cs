namespace Kestrane.Ombrix;

internal static class SpinFlights
{
    /// <summary>From now on, what is won of that kind flies to another counter.</summary>
    public static void FlyTo(this GrantablePrize prize, Counter counter)
    {
        prize.SetCounter(counter);
        foreach (bool isSwarm in (bool[])[false, true])
            prize.GetParticle(isSwarm)?.ChangeDestination(counter.Target);
    }
}
