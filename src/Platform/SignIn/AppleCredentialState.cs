namespace Kestrane.Platform;

public enum AppleCredentialState
{
    Authorized,
    Revoked,
    NotFound,
    Transferred
}
