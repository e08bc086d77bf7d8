namespace Kestrane.Platform;

/// <summary>
/// The implementation for devices without encrypted storage. Secrets aren't stored, so the player has to sign in again after a restart.
/// </summary>
public sealed class NoProtectedStore : IProtectedStore
{
    public string Read(string key) => "";
    public void Write(string key, string value) { }
    public void Delete(string key) { }
}
