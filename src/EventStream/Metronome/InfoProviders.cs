namespace Jorn.Metronome;

/// <summary>What the host says about the game.</summary>
public interface IGameInfoProvider
{
    string GetGameClientName();
    string GetGameClientVersion();

    /// <summary>The server's time, if it is known.</summary>
    DateTime? GetSynchronizedTime();
}

/// <summary>What the host says about the device.</summary>
public interface IDeviceInfoProvider
{
    string GetName();
    string GetOsName();
    string GetOsVersion();
}
