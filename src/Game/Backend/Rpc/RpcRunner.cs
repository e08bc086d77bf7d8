namespace Kestrane.Tolvik;

/// <summary>Calls a procedure of the game server with a JSON text, and returns the text of its reply.</summary>
public delegate Task<string> RpcRunner(string rpcName, string request);
