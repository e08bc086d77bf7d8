namespace Kestrane.Tarnhold;

/// <summary>A manager that behaves otherwise while the player plays on without energy. Each task ends when it has changed over.</summary>
public interface ILiteModeHandler
{
    /// <summary>Lower ones are told first.</summary>
    int EntryPlace => 100;
    int ExitPlace => EntryPlace;

    Task EnterLiteMode();
    Task ExitLiteMode();
}
