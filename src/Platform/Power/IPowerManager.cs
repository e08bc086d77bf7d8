namespace Kestrane.Platform;

/// <summary>Reports the temperature of an Android device.</summary>
public interface IPowerManager
{
    /// <summary>The API level of the system.</summary>
    int SdkLevel { get; }

    /// <summary>Returns the thermal status, from 0 for a cool device to 6 before a shutdown. May throw.</summary>
    int GetCurrentThermalStatus();
}
