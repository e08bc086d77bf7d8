namespace Kestrane.Server;

/// <summary>The rules for names, and the price of a change after the first one.</summary>
/// <param name="Regex">Allows letters of all scripts, and no characters of markup or addresses.</param>
public sealed record ProfileRules(
    bool IsEnabled = false, int Price = 0, string CurrencyCode = Currencies.GEMS, string Regex = @"^[\p{L}\p{N}][\p{L}\p{M}\p{N} _-]*(?<![ _-])\z")
{
    public const int MIN_LENGTH = 3;
    public const int MAX_LENGTH = 12;

    /// <summary>Whether players can pay for a change.</summary>
    internal bool HasPrice => Price >= 0 && CurrencyCode is Currencies.GEMS or Currencies.COINS;
}
