/*
 * Answers the telemetry library's questions about the game and the computer, working out each
 * value when asked instead of storing it.
 */
using System.Runtime.InteropServices;
using Jorn.Metronome;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Names the game and its version in the loyalty program's reports.</summary>
internal sealed class LoyaltyGameInfoProvider(GameHost host) : IGameInfoProvider
{
    public string GetGameClientName() => LoyaltySettings.STUDIO_CODE;
    public string GetGameClientVersion() => host.App.Version;
    /// <summary>
    /// Comes from the game's own clock, in UTC, and is never null although the type allows it.
    /// </summary>
    public DateTime? GetSynchronizedTime() => host.Clock.Provider.GetUtcNow().UtcDateTime;
}

internal sealed class LoyaltyDeviceInfoProvider : IDeviceInfoProvider
{
    public string GetName() => "PC";
    public string GetOsName() => DeviceInfoProvider.GetSystemName();
    public string GetOsVersion() => RuntimeInformation.OSDescription;
}
