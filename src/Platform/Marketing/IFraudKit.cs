namespace Kestrane.Platform;

/// <summary>A vendor's service that tells people from programs by how they play.</summary>
public interface IFraudKit
{
    /// <summary>Throws where it can't be started.</summary>
    void Start(string deviceId);

    /// <summary>All that follows belongs to this part of the game.</summary>
    void BeginSegment(string name);
}
