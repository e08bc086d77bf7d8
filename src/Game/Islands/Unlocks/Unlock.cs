namespace Kestrane.Tolvik;

/// <summary>Something that the player gets with a level, by the names of the backend.</summary>
public sealed class Unlock
{
    public int level;
    public UnlockId unlockId;

    /// <summary>The title of its announcement, and the one while its event isn't running.</summary>
    public string popupText = "", popupTextEventNotRunning = "";

    /// <summary>The text in the list of all levels.</summary>
    public string scrollPopupFeatureText = "";

    /// <summary>The character that comes with the level, if there is no bundle.</summary>
    public string characterId = "";

    /// <summary>Empty for none; and the one that is given where the first can't be.</summary>
    public string prizeBundleId = "", backupPrizeBundleId = "";
    public List<Dictionary<string, object?>> images = [];

    /// <summary>Whether the server gives something at this level.</summary>
    public bool HasPresent => prizeBundleId != "" || characterId != "";
}
