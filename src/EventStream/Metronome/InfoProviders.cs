namespace Jorn.Metronome;

/// <summary>The host's data about the game.</summary>
public interface IGameInfoProvider
{
    string GetGameClientName();
    string GetGameClientVersion();

    /// <summary>The server's time; null if it isn't known.</summary>
    DateTime? GetSynchronizedTime();
}

/// <summary>The host's data about the device.</summary>
public interface IDeviceInfoProvider
{
    string GetName();
    string GetOsName();
    string GetOsVersion();
}
