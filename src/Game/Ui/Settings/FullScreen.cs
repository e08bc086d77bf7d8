namespace Kestrane.Tarnhold;

internal static class FullScreen
{
    public const string PREF_KEY = "FullScreen";

    public static void Restore(GameHost host) => host.App.IsFullScreen = host.Preferences.GetInt(PREF_KEY, 0) == 1;
}
