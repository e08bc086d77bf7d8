namespace Kestrane.Platform;

/// <summary>An external service that recognises automated players by their behaviour.</summary>
public interface IFraudKit
{
    /// <summary>Starts the service. Throws if that fails.</summary>
    void Start(string deviceId);

    /// <summary>Sets the part of the game to which the following behaviour belongs.</summary>
    void BeginSegment(string name);
}
