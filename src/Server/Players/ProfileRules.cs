namespace Kestrane.Server;

/// <summary>What a name may look like, and what a change costs after the first one.</summary>
public sealed record ProfileRules(int Price = 0, string CurrencyCode = "GM", string Regex = @"^[\p{L}\p{N} _-]+$")
{
    public const int MIN_LENGTH = 3;
    public const int MAX_LENGTH = 12;
}
