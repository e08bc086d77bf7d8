using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Kestrane.Tolvik;

/// <summary>What events and settings make of texts.</summary>
public static class Texts
{
    /// <summary>Stands for a text without giving it away: SHA-256 in capitals. Nothing for no text.</summary>
    public static string HashString(string? text, string salt = "") =>
        string.IsNullOrEmpty(text) ? "" : Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text + salt)));

    /// <summary>The beginning of a text that is too long.</summary>
    public static string Cut(this string text, int length) => text.Length > length ? text[..length] : text;

    /// <summary>As much of an error as a report holds.</summary>
    public static string CutMessage(this string message) => message.Cut(512);
    public static string CutTrace(this string? trace) => (trace ?? "").Cut(4000);

    /// <summary>The number in a name such as "set 12".</summary>
    public static int ReturnDigitsFromString(string text) =>
        int.Parse(string.Concat(text.Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture);
}
