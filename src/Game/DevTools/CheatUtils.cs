namespace Kestrane.Tarnhold;

/// <summary>Small things that developers' tools need.</summary>
public static class CheatUtils
{
    /// <summary>What such tools call the platform, wherever the game runs.</summary>
    public static string GetAppPlatform() => "android";

    public static void QuitApp(GameHost game) => game.App.Quit();
}
