namespace Kestrane.Platform;

/// <summary>Says something to the player while the game isn't looked at.</summary>
public interface IReminders
{
    bool IsSupported { get; }

    /// <summary>The player's settings of the device let the game say something.</summary>
    bool IsAllowed { get; }

    /// <summary>Asks the player for it, or leads to the device's settings.</summary>
    void AskToBeAllowed();

    /// <summary>Replaces a scheduled reminder with the same id.</summary>
    void Schedule(int id, string title, string text, TimeSpan after);

    void Cancel(int id);
}
