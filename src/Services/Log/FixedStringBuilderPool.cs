using System.Text;

namespace Vantry;

/// <summary>A pool of string builders that all formatters share.</summary>
public static class FixedStringBuilderPool
{
    public const int BuildersCount = 7;
    public const int BuilderInitialLength = 500;
    public const int BuilderMaxLength = 5000;

    private static readonly StringBuilder?[] builders =
        [.. Enumerable.Range(0, BuildersCount).Select(_ => new StringBuilder(BuilderInitialLength))];

    private static int counter = -1;

    /// <summary>Returns a builder. Waits while all of them are in use.</summary>
    public static (StringBuilder Builder, int Slot) Get()
    {
        SpinWait pause = default;
        while (true)
        {
            int slot = (int)((uint)Interlocked.Increment(ref counter) % BuildersCount);
            if (Interlocked.Exchange(ref builders[slot], null) is { } builder)
                return (builder, slot);
            pause.SpinOnce();
        }
    }

    public static void Return(int slot, StringBuilder builder)
    {
        builder.Clear();
        builder.Capacity = Math.Min(builder.Capacity, BuilderMaxLength);
        builders[slot] = builder;
    }

    internal static string Build(Action<StringBuilder> write)
    {
        (StringBuilder builder, int slot) = Get();
        try
        {
            write(builder);
            return builder.ToString();
        }
        finally
        {
            Return(slot, builder);
        }
    }
}
