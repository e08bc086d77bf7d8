namespace Kestrane.Rules;

/// <summary>Shields fill the holder; each one beyond it becomes a step.</summary>
public static class Shields
{
    public const int HOLDER = 3;

    public static (long Shields, long Steps) Split(long held, long won)
    {
        long free = HOLDER - Math.Min(held, HOLDER);
        long kept = Math.Min(won, free);
        return (kept, won - kept);
    }
}
