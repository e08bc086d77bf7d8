namespace Kestrane.Tarnhold;

/// <summary>A manager that behaves otherwise while the player plays on without energy. Each task ends when it has changed over.</summary>
public interface ILiteModeHandler
{
    Task EnterLiteMode();
    Task ExitLiteMode();
}
