namespace Kestrane;

/// <summary>
/// How long soaks, simulated weeks and thousands of games go on: briefly in every run of the tests, in full in a long one.
/// </summary>
internal static class Length
{
    private static readonly bool IsLong = Environment.GetEnvironmentVariable("FURROWMINT_TESTS") == "long";

    public static int Of(int brief, int full) => IsLong ? full : brief;
}
