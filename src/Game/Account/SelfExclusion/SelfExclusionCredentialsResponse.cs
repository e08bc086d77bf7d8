namespace Kestrane.Tolvik;

/// <summary>A short-lived pass to the service that knows who has shut themselves out.</summary>
public sealed record SelfExclusionCredentialsResponse(string appKey, string token);
