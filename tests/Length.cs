namespace Kestrane;

/// <summary>
/// The length of soaks, simulated weeks and series of thousands of games: short in a normal run of the tests, and full in a long one.
/// </summary>
internal static class Length
{
    private static readonly bool isLong = Environment.GetEnvironmentVariable("FURROWMINT_TESTS") == "long";

    public static int Of(int brief, int full) => isLong ? full : brief;
}
