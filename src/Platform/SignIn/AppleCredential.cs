namespace Kestrane.Platform;

/// <summary>The result of a sign-in. The token and the code are secrets.</summary>
public sealed record AppleCredential(string UserId, string IdentityToken, string AuthorizationCode);
