namespace Brumedo.Browser.Contract;

/// <summary>The CSS styles of the elements around the page, for hosts that are web pages.</summary>
public class BrowserContainerStyle
{
    public string? RootContainerStyle { get; set; }
    public string? IframeContainerStyle { get; set; }
    public string? IframeStyle { get; set; }
}
