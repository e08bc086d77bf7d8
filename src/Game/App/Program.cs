namespace Kestrane.Tarnhold;

internal static class Program
{
    private static void Main()
    {
    }
}
