namespace Kestrane.Tarnhold;

public readonly record struct ServerEntry(Host host, string hostname, string key, int port, bool ssl);
