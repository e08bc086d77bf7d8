using System.Numerics;
using System.Runtime.InteropServices;
using Microsoft.Data.Sqlite;

namespace Kestrane.Server;

/// <summary>
/// A checksum that is stored with each document and amount, to detect damage on the disk. SQLite's own check doesn't cover the values.
/// </summary>
internal static class Checksum
{
    /// <summary>The name of this checksum as an SQL function.</summary>
    public const string FUNCTION = "checksum_of";

    /// <param name="group">The document's feature or the amount's kind.</param>
    public static long Of(string player, string group, string key, string value) =>
        Add(Add(Add(Add(uint.MaxValue, player), group), key), value);

    public static void AddTo(SqliteConnection connection) =>
        connection.CreateFunction<string, string, string, string, long>(FUNCTION, Of, isDeterministic: true);

    private static uint Add(uint sum, string text)
    {
        ReadOnlySpan<byte> bytes = MemoryMarshal.AsBytes(text.AsSpan());
        ReadOnlySpan<ulong> words = MemoryMarshal.Cast<byte, ulong>(bytes);
        foreach (ulong word in words)
            sum = BitOperations.Crc32C(sum, word);
        foreach (byte rest in bytes[(words.Length * sizeof(ulong))..])
            sum = BitOperations.Crc32C(sum, rest);

        // The length marks the end of each text. Without it, a letter could move from one text to the next without changing the sum.
        return BitOperations.Crc32C(sum, (uint)text.Length);
    }
}
