using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Which of the two attribution services may start.</summary>
public sealed class AttributionConfig
{
    public bool singular_enabled = true;
    public bool appsflyer_enabled;

    /// <summary>Removes the services that may not start.</summary>
    public PlatformServices Apply(PlatformServices platform) => platform with
    {
        Singular = singular_enabled ? platform.Singular : null,
        AppsFlyer = appsflyer_enabled ? platform.AppsFlyer : null
    };
}
