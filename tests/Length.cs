namespace Kestrane;

/// <summary>
/// How long soaks, simulated weeks and thousands of games go on: briefly in every run of the tests, in full in a long one.
/// </summary>
internal static class Length
{
    private static readonly bool isLong = Environment.GetEnvironmentVariable("FURROWMINT_TESTS") == "long";

    public static int Of(int brief, int full) => isLong ? full : brief;
}
