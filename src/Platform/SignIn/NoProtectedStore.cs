namespace Kestrane.Platform;

/// <summary>Without encrypted storage a secret isn't kept at all: the player signs in again instead.</summary>
public sealed class NoProtectedStore : IProtectedStore
{
    public string Read(string key) => "";
    public void Write(string key, string value) { }
    public void Delete(string key) { }
}
