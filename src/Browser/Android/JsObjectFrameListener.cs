namespace Brumedo.Ludix.Browser.Android;

/// <summary>Gets what the page has to say.</summary>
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
