namespace Kestrane.Tolvik;

/// <summary>The place from which a player has logged in: a two-letter country code, and a city.</summary>
public readonly record struct HostedLocation(string CountryCode, string City);
