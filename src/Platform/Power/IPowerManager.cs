namespace Kestrane.Platform;

/// <summary>The service of an Android device that knows how hot it is.</summary>
public interface IPowerManager
{
    /// <summary>Which version of the system's interface there is.</summary>
    int SdkLevel { get; }

    /// <summary>From 0, cool, to 6, about to switch itself off. May throw.</summary>
    int GetCurrentThermalStatus();
}
