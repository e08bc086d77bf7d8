using Brumedo.Browser.Contract;

namespace Brumedo.Ludix.Browser.Android;

/// <summary>Converts values between the dialogs' interface and the platform.</summary>
public static class Mapper
{
    /// <summary>
    /// Returns the platform's number for an orientation. Landscape allows both directions, so that players don't have to turn the device
    /// round.
    /// </summary>
    public static int ToAndroidOrientation(BrowserOrientation orientation) => orientation switch
    {
        BrowserOrientation.Unspecified => -1,
        BrowserOrientation.Portrait => 1,
        BrowserOrientation.ReversePortrait => 9,
        BrowserOrientation.Landscape => 6,
        BrowserOrientation.FullSensor => 10,
        BrowserOrientation.UserLandscape => 11,
        BrowserOrientation.UserPortrait => 12,
        BrowserOrientation.SensorPortrait => 7,
        BrowserOrientation.Locked => 14,
        _ => throw new PlatformNotSupportedException($"BrowserOrientation.{orientation} is not supported on Android.")
    };

    public static AndroidRectangle ToAndroidRectangle(INativeBridge bridge, Rectangle rect) =>
        new(bridge, (int)rect.Left, (int)rect.Top, (int)rect.Width, (int)rect.Height);

    public static Rectangle ToRectangle(AndroidRectangle rect) =>
        new(rect.GetLeft(), rect.GetTop(), rect.GetWidth(), rect.GetHeight());

    public static Size ToSize(AndroidSize size) => new(size.GetWidth(), size.GetHeight());
}
