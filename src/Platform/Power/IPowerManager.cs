namespace Kestrane.Platform;

/// <summary>The service of an Android device that knows how hot it is.</summary>
public interface IPowerManager
{
    /// <summary>The version of the system's interface.</summary>
    int SdkLevel { get; }

    /// <summary>From 0, cool, to 6, about to shut down. May throw.</summary>
    int GetCurrentThermalStatus();
}
