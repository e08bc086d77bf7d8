namespace Kestrane.Rules;

/// <summary>Divides shields that the player wins. They fill the holder, and each one beyond it becomes a unit of energy.</summary>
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
