namespace Kestrane.Platform;

/// <summary>What a sign-in hands over. The token and the code are secrets.</summary>
public sealed record AppleCredential(string UserId, string IdentityToken, string AuthorizationCode);
