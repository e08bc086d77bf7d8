namespace Kestrane.Tarnhold;

/// <summary>Which of the two services that tell where players come from may start.</summary>
public sealed class AttributionConfig
{
    public bool singular_enabled = true;
    public bool appsflyer_enabled;
}
