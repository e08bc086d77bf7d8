using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Which of the two services that tell where players come from may start.</summary>
public sealed class AttributionConfig
{
    public bool singular_enabled = true;
    public bool appsflyer_enabled;

    /// <summary>The device's services without those that may not.</summary>
    public PlatformServices Apply(PlatformServices platform) => platform with
    {
        Singular = singular_enabled ? platform.Singular : null,
        AppsFlyer = appsflyer_enabled ? platform.AppsFlyer : null
    };
}
