namespace Kestrane.Tolvik;

/// <summary>Where a login came from: a two-letter country code, and a city.</summary>
public readonly record struct HostedLocation(string CountryCode, string City);
