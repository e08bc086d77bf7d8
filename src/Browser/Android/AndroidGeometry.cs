namespace Brumedo.Ludix.Browser.Android;

/// <summary>A rectangle object of the platform, in whole pixels.</summary>
public class AndroidRectangle(INativeObject javaObject)
{
    private const string CLASS = "com.brumedo.ludix.browser.models.Rectangle";

    public AndroidRectangle(INativeBridge bridge, int left, int top, int width, int height)
        : this(bridge.GetClass(CLASS).Create(left, top, width, height))
    {
    }

    public int GetLeft() => (int)javaObject.Call("getLeft")!;
    public int GetTop() => (int)javaObject.Call("getTop")!;
    public int GetWidth() => (int)javaObject.Call("getWidth")!;
    public int GetHeight() => (int)javaObject.Call("getHeight")!;
    public INativeObject GetJavaObject() => javaObject;
}

/// <summary>A size object of the platform, in whole pixels.</summary>
public class AndroidSize(INativeObject javaObject)
{
    private const string CLASS = "com.brumedo.ludix.browser.models.Size";

    public AndroidSize(INativeBridge bridge, int width, int height) : this(bridge.GetClass(CLASS).Create(width, height))
    {
    }

    public int GetWidth() => (int)javaObject.Call("getWidth")!;
    public int GetHeight() => (int)javaObject.Call("getHeight")!;
    public INativeObject GetJavaObject() => javaObject;
}
