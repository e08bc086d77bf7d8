namespace Kestrane.Ombrix;

/// <summary>The largest unit that a short number may use.</summary>
public enum NumberFormat
{
    None,
    NoFormatting,
    Thousand,
    Million,
    Billion,
    Trillion,
    Quadrillion,
    Quintillion,
}
