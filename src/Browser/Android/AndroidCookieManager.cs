using Brumedo.Ludix.Browser.Android;

namespace Brumedo.Browser.Ludix.Android;

/// <summary>Reads and deletes the cookies of the platform's browser.</summary>
public static class AndroidCookieManager
{
    private const string PLUGIN = "com.brumedo.ludix.browser.AndroidCookieManager";

    public static string? GetCookies(INativeBridge bridge, string hostName)
    {
        var manager = (INativeObject)bridge.GetClass("android.webkit.CookieManager").Call("getInstance")!;
        return (string?)manager.Call("getCookie", hostName);
    }

    public static void ClearCookies(INativeBridge bridge, INativeObject currentActivityObject, string hostName) =>
        bridge.GetClass(PLUGIN).Call("clearCookies", currentActivityObject, hostName);

    public static void ClearAllCookies(INativeBridge bridge, INativeObject currentActivityObject) =>
        bridge.GetClass(PLUGIN).Call("clearAllCookies", currentActivityObject);
}
