/*
 * Holds the name and version that the metronome's own events report.
 */
namespace Jorn.Metronome.Abstractions.Constants;

public static class SdkName
{
    public const string Value = "Jorn.Metronome";
}

public static class Version
{
    public const string Value = "2.0.0";
}
