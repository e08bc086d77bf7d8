namespace Kestrane.Ombrix;

/// <summary>
/// Remembers that the player has seen a popup. It counts only when the popup has closed, so that one which never became visible is shown
/// again.
/// </summary>
public sealed class SeenOnce
{
    private readonly string key;
    private readonly Preferences preferences;

    public SeenOnce(string key, Preferences preferences)
    {
        this.key = key;
        this.preferences = preferences;
    }

    public bool IsSeen => preferences.GetInt(key) == 1;

    public void Forget() => Set(0);

    public PopUp? Follow(PopUp? popup)
    {
        popup?.OnDeactivate += Remember;
        return popup;

        void Remember()
        {
            popup.OnDeactivate -= Remember;
            Set(1);
        }
    }

    private void Set(int value)
    {
        if (preferences.GetInt(key) == value)
            return;

        preferences.SetInt(key, value);
        preferences.Save();
    }
}
