#pragma warning disable IDE1006 // Named as they are sent.
namespace Jorn.Metronome;

/// <summary>Receives reports of what the services do.</summary>
public interface IMetronome
{
    void Publish(IMetronomeEvent e);
}

/// <summary>A report that is named after its type.</summary>
public interface IMetronomeEvent
{
    string SdkName { get; }
    string SdkVersion { get; }
}

/// <summary>A report with its own name.</summary>
public interface IMetronomeEventV2 : IMetronomeEvent
{
    string event_type { get; }
    string sdk_name { get; }
    string sdk_version { get; }
}

public static class MetronomeEventExtension
{
    public static string GetSdkName(this IMetronomeEvent e) => e is IMetronomeEventV2 current ? current.sdk_name : e.SdkName;
}
