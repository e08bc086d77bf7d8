namespace Kestrane.Tarnhold;

/// <summary>A server's address and its key.</summary>
public readonly record struct ServerEntry(Host host, string hostname, string key, int port, bool ssl);
