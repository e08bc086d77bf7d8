/*
 * Holds the data of web view messages in plain fields, which stay null or 0 unless they are set.
 * BrowserViewDelegate reads the two failure types.
 */
namespace Brumedo.Ludix.Browser.Ios;

public class NavigationFailureDto
{
    public string? url;
    public int errorCode;
    public string? errorDescription;
}

public class JsExecutionFailureDto
{
    public string? script;
    public string? errorDescription;
}

public class JsMessage
{
    public string? source;
    public object? data;
}
