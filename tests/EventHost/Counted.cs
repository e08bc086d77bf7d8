#pragma warning disable IDE1006 // The names are those of the sent fields.
using Jorn.Metronome;

namespace Kestrane.EventHost;

/// <summary>A report with a number, by which the tests recognise it.</summary>
public sealed class Counted(int number) : IMetronomeEventV2
{
    public readonly int number = number;

    public string event_type => "counted";
    public string sdk_name => "Host";
    public string sdk_version => "1.0";
    public string SdkName => sdk_name;
    public string SdkVersion => sdk_version;
}
