namespace Kestrane.Platform;

/// <summary>Shows reminders while the player isn't using the game.</summary>
public interface IReminders
{
    bool IsSupported { get; }

    /// <summary>Whether the device's settings allow reminders.</summary>
    bool IsAllowed { get; }

    /// <summary>Asks the player for permission, or opens the device's settings.</summary>
    void AskToBeAllowed();

    /// <summary>Replaces a scheduled reminder with the same id.</summary>
    void Schedule(int id, string title, string text, TimeSpan after);

    void Cancel(int id);
}
