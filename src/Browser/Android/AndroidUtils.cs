namespace Brumedo.Ludix.Browser.Android;

/// <summary>Functions of the platform that don't belong to its browser.</summary>
public static class AndroidUtils
{
    private const string UTILS = "com.brumedo.ludix.browser.utils.Utils";
    private const int SHORT_DURATION = 0;

    public static AndroidSize GetDisplaySize(INativeBridge bridge, INativeObject currentActivityObject) =>
        new((INativeObject)bridge.GetClass(UTILS).Call("getDisplaySize", currentActivityObject)!);

    /// <summary>The display's size, including the area under the system's own bars.</summary>
    public static AndroidSize GetRealDisplaySize(INativeBridge bridge, INativeObject currentActivityObject) =>
        new((INativeObject)bridge.GetClass(UTILS).Call("getRealDisplaySize", currentActivityObject)!);

    public static bool OpenUrlInDefaultBrowser(INativeBridge bridge, INativeObject currentActivityObject, string url) =>
        (bool)bridge.GetClass(UTILS).Call("openUrlInDefaultBrowser", currentActivityObject, url)!;

    public static void ShowAndroidToastMessage(INativeBridge bridge, INativeObject currentActivity, string message)
    {
        INativeClass toast = bridge.GetClass("android.widget.Toast");
        currentActivity.Call("runOnUiThread", new NativeRunnable(
            () => ((INativeObject)toast.Call("makeText", currentActivity, message, SHORT_DURATION)!).Call("show")));
    }
}
