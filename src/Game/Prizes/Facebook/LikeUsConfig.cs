namespace Kestrane.Tolvik;

/// <summary>When players are invited to the game's page, and where that is.</summary>
public sealed class LikeUsConfig
{
    public List<int> levelTriggers = [];
    public string fb_url = "";

    /// <summary>Opens the page in an app, where there is one.</summary>
    public string fb_app_url_android = "";
}
