namespace Brumedo.Ludix.Browser.Android;

/// <summary>Receives the result of a script.</summary>
public abstract class JavaScriptExecutionListener()
    : NativeProxy("com.brumedo.ludix.browser.listeners.JavaScriptExecutionListener")
{
    public override object? Invoke(string method, params object?[] arguments)
    {
        switch (method)
        {
            case "onExecuted":
                OnExecuted();
                return null;
            case "onError":
                OnError((string?)arguments[0]);
                return null;
            default:
                throw Unknown(method);
        }
    }

    protected virtual void OnExecuted()
    {
    }

    protected virtual void OnError(string? description)
    {
    }
}

public class AndroidJavaScriptExecutionListener(Action onExecuted, Action<string?> onError) : JavaScriptExecutionListener
{
    protected override void OnExecuted() => onExecuted();
    protected override void OnError(string? description) => onError(description);
}

/// <summary>Receives the messages that a page sends through a named interface.</summary>
public abstract class JavaScriptEventListener() : NativeProxy("com.brumedo.ludix.browser.listeners.JavaScriptEventListener")
{
    public override object? Invoke(string method, params object?[] arguments)
    {
        if (method != "receiveMessage")
            throw Unknown(method);

        ReceiveMessage((string?)arguments[0]);
        return null;
    }

    protected virtual void ReceiveMessage(string? jsonString)
    {
    }
}

/// <summary>Receives the page's console output and dialog boxes.</summary>
public abstract class JavaScriptListener() : NativeProxy("com.brumedo.ludix.browser.listeners.JavaScriptListener")
{
    public override object? Invoke(string method, params object?[] arguments)
    {
        switch (method)
        {
            case "onJavaScriptLogReceived":
                OnJavaScriptLogReceived((string?)arguments[0], (string?)arguments[1], (int)arguments[2]!);
                return null;
            case "onJavaScriptAlert":
                OnJavaScriptAlert((string?)arguments[0], (string?)arguments[1]);
                return null;
            case "onJavaScriptConfirm":
                OnJavaScriptConfirm((string?)arguments[0], (string?)arguments[1]);
                return null;
            case "onJavaScriptPrompt":
                OnJavaScriptPrompt((string?)arguments[0], (string?)arguments[1], (string?)arguments[2]);
                return null;
            case "onJavaScriptBeforeUnload":
                OnJavaScriptBeforeUnload((string?)arguments[0], (string?)arguments[1]);
                return null;
            default:
                throw Unknown(method);
        }
    }

    protected virtual void OnJavaScriptLogReceived(string? message, string? sourceId, int lineNumber)
    {
    }

    protected virtual void OnJavaScriptAlert(string? url, string? message)
    {
    }

    protected virtual void OnJavaScriptConfirm(string? url, string? message)
    {
    }

    protected virtual void OnJavaScriptPrompt(string? url, string? message, string? defaultValue)
    {
    }

    protected virtual void OnJavaScriptBeforeUnload(string? url, string? message)
    {
    }
}
