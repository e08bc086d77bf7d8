/*
 * Carries what the client tells the server about itself when asking for credentials.
 */
namespace Kestrane.Tolvik;

public sealed record SelfExclusionCredentialsRequest(string platform, int clientType);
