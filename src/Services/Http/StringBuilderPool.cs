using System.Text;

namespace Brumedo.Http;

public static class StringBuilderPool
{
    public const int BuilderLength = 1000;

    private static readonly ObjectPool<StringBuilder> Builders = new(() => new StringBuilder(BuilderLength), 0);

    public static StringBuilder Get()
    {
        lock (Builders)
            return Builders.TakeOne();
    }

    public static void Return(StringBuilder builder)
    {
        lock (Builders)
        {
            builder.Clear();
            builder.Capacity = Math.Min(builder.Capacity, BuilderLength);
            Builders.Return(builder);
        }
    }
}
