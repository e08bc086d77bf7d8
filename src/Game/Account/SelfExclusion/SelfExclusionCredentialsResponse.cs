namespace Kestrane.Tolvik;

/// <summary>A short-lived token for the service that knows which players have excluded themselves.</summary>
public sealed record SelfExclusionCredentialsResponse(string appKey, string token);
