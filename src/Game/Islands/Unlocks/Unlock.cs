namespace Kestrane.Tolvik;

/// <summary>A feature or prize that the player gets with a level. The members have the names of the server's fields.</summary>
public sealed class Unlock
{
    public int level;
    public UnlockId unlockId;

    /// <summary>The title of the popup that announces the unlock, and the one that is used while its event isn't running.</summary>
    public string popupText = "", popupTextEventNotRunning = "";

    /// <summary>The text in the list of all levels.</summary>
    public string scrollPopupFeatureText = "";

    /// <summary>The character that comes with the level, if there is no bundle.</summary>
    public string characterId = "";

    /// <summary>The prize, and the one that replaces it if the player can't get the first; empty for none.</summary>
    public string prizeBundleId = "", backupPrizeBundleId = "";
    public List<Dictionary<string, object?>> images = [];

    /// <summary>Whether the server gives a prize or a character at this level.</summary>
    public bool HasPresent => prizeBundleId != "" || characterId != "";
}
