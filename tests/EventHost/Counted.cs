#pragma warning disable IDE1006 // Named as they are sent.
using Jorn.Metronome;

namespace Kestrane.EventHost;

/// <summary>A report that can be told from all others.</summary>
public sealed class Counted(int number) : IMetronomeEventV2
{
    public readonly int number = number;

    public string event_type => "counted";
    public string sdk_name => "Host";
    public string sdk_version => "1.0";
    public string SdkName => sdk_name;
    public string SdkVersion => sdk_version;
}
