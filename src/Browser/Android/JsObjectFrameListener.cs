namespace Brumedo.Ludix.Browser.Android;

/// <summary>Receives the page's messages.</summary>
public class JsObjectFrameListener(Action<string>? onMessageReceive)
    : NativeProxy("com.brumedo.ludix.browser.listeners.JsObjectFrameListener")
{
    public override object? Invoke(string method, params object?[] arguments)
    {
        if (method != "onMessageReceive")
            throw Unknown(method);

        onMessageReceive?.Invoke((string)arguments[0]!);
        return null;
    }
}
