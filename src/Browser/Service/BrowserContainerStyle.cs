namespace Brumedo.Browser.Contract;

/// <summary>Style texts for hosts that are web pages themselves.</summary>
public class BrowserContainerStyle
{
    public string? RootContainerStyle { get; set; }
    public string? IframeContainerStyle { get; set; }
    public string? IframeStyle { get; set; }
}
