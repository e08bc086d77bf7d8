/*
 * Defines the failures of a dialog under one abstract base, so that a single catch of
 * BrowserException covers them. The navigation exception builds its message from the arguments of
 * the failure, and keeps them for the code that catches it. The other two carry only a text and an
 * inner exception, and are told apart by their type.
 */
using Browser.Ng.Dialogs;

namespace Browser.Ng.Exceptions;

public abstract class BrowserException : Exception
{
    protected BrowserException()
    {
    }

    protected BrowserException(string? message) : base(message)
    {
    }

    protected BrowserException(string? message, Exception? innerException) : base(message, innerException)
    {
    }
}

public class BrowserNavigationException(NavigationFailedArgs navigationArgs) : BrowserException(Describe(navigationArgs))
{
    public NavigationFailedArgs NavigationFailedArgs { get; } = navigationArgs;
    public string? Url => NavigationFailedArgs.Url;
    public string? Description => NavigationFailedArgs.Description;

    /// <summary>
    /// Static, because it computes the argument of the base constructor, when the instance can't be
    /// used yet.
    /// </summary>
    private static string Describe(NavigationFailedArgs navigationArgs)
    {
        // Without this check, null would cause a NullReferenceException in the next line, which
        // wouldn't name the argument.
        ArgumentNullException.ThrowIfNull(navigationArgs);
        return $"Navigation to the URL: {navigationArgs.Url} failed with the reason: {navigationArgs.Description}";
    }
}

public class BrowserNoInternetException : BrowserException
{
    public BrowserNoInternetException()
    {
    }

    public BrowserNoInternetException(string? message) : base(message)
    {
    }

    public BrowserNoInternetException(string? message, Exception? innerException) : base(message, innerException)
    {
    }
}

public class BrowserUserCancelledException : BrowserException
{
    public BrowserUserCancelledException()
    {
    }

    public BrowserUserCancelledException(string? message) : base(message)
    {
    }

    public BrowserUserCancelledException(string? message, Exception? innerException) : base(message, innerException)
    {
    }
}
