using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Kestrane.Tolvik;

public static class Texts
{
    /// <summary>The SHA-256 hash in capitals; empty for an empty text.</summary>
    public static string HashString(string? text, string salt = "") =>
        string.IsNullOrEmpty(text) ? "" : Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text + salt)));

    public static string Cut(this string text, int length) => text.Length > length ? text[..length] : text;

    /// <summary>Shortens an error message to what a report can hold.</summary>
    public static string CutMessage(this string message) => message.Cut(512);
    public static string CutTrace(this string? trace) => (trace ?? "").Cut(4000);

    /// <summary>The number in a name such as "set 12".</summary>
    public static int ReturnDigitsFromString(string text) =>
        int.Parse(string.Concat(text.Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture);
}
