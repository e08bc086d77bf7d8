namespace Kestrane.Platform;

/// <summary>For devices without encrypted storage: secrets aren't stored at all, and the player signs in again instead.</summary>
public sealed class NoProtectedStore : IProtectedStore
{
    public string Read(string key) => "";
    public void Write(string key, string value) { }
    public void Delete(string key) { }
}
