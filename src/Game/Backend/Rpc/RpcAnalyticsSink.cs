namespace Kestrane.Tolvik;

/// <summary>Reports a failed call.</summary>
public delegate void RpcAnalyticsSink(string eventName, string error, string message);
