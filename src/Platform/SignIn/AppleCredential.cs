namespace Kestrane.Platform;

/// <summary>The result of a sign-in. The identity token and the authorization code are secrets.</summary>
public sealed record AppleCredential(string UserId, string IdentityToken, string AuthorizationCode);
