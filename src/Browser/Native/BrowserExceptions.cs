/*
 * Defines the browser's failures under one abstract base, which makes each type supply a message.
 * Start failures get theirs from the code that throws. Navigation and script failures build it
 * from their data, and also offer these values as properties, so that nobody has to parse the
 * text.
 */
namespace Brumedo.Ludix.Browser;

public abstract class BrowserException : Exception
{
    protected BrowserException(string? message, Exception? innerException) : base(message, innerException)
    {
    }

    protected BrowserException(string? message) : base(message)
    {
    }
}

/// <summary>The platform's browser couldn't start.</summary>
public class BrowserInitializationException : BrowserException
{
    public BrowserInitializationException(string? message, Exception? innerException) : base(message, innerException)
    {
    }

    public BrowserInitializationException(string? message) : base(message)
    {
    }
}

public class BrowserNavigationException(NavigationFailedEventArgs navigationArgs) : BrowserException(Describe(navigationArgs))
{
    public NavigationFailedEventArgs NavigationFailedArgs { get; } = navigationArgs;
    public string? Url => NavigationFailedArgs.Url;
    public string? Description => NavigationFailedArgs.Description;

    /// <summary>
    /// Static, because the base constructor needs the text before the instance can be used.
    /// </summary>
    private static string Describe(NavigationFailedEventArgs navigationArgs)
    {
        // Reports a null argument by its name, before the next line would fail on it.
        ArgumentNullException.ThrowIfNull(navigationArgs);
        return $"Navigation to the URL: {navigationArgs.Url} failed with the reason: {navigationArgs.Description}";
    }
}

/// <summary>
/// The message contains the whole script, while Error has only the description.
/// </summary>
public class JavaScriptExecutionException(string? error, string? script)
    : BrowserException($"Could not execute JavaScript code: {script}. Failed with the description: {error}")
{
    public string? Error { get; } = error;
    public string? Script { get; } = script;
}
