namespace Kestrane.Tarnhold;

/// <summary>Where a server is, and the key that it wants to see.</summary>
public readonly record struct ServerEntry(Host host, string hostname, string key, int port, bool ssl);
