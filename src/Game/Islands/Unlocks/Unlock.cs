namespace Kestrane.Tolvik;

/// <summary>Something that the player gets with a level, by the names of the backend.</summary>
public sealed class Unlock
{
    public int level;
    public UnlockId unlockId;

    /// <summary>The title of its announcement, and the one while its event isn't running.</summary>
    public string popupText = "", popupTextEventNotRunning = "";

    /// <summary>In the list of all.</summary>
    public string scrollPopupFeatureText = "";

    /// <summary>Comes with the level where no bundle does.</summary>
    public string characterId = "";

    /// <summary>Empty for none; and the one that is given where the first can't be.</summary>
    public string prizeBundleId = "", backupPrizeBundleId = "";
    public List<Dictionary<string, object?>> images = [];

    /// <summary>The server gives something with it.</summary>
    public bool HasPresent => prizeBundleId != "" || characterId != "";
}
