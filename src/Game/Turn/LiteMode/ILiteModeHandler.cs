namespace Kestrane.Tarnhold;

/// <summary>A feature that behaves differently in lite mode. Each task completes when the feature has changed.</summary>
public interface ILiteModeHandler
{
    Task EnterLiteMode();
    Task ExitLiteMode();
}
