namespace Kestrane.Tarnhold;

public static class CheatUtils
{
    /// <summary>The platform's name in developers' calls, on whatever system the game runs.</summary>
    public static string GetAppPlatform() => "android";

    public static void QuitApp(GameHost game) => game.App.Quit();
}
