namespace Brumedo.Ludix.Browser;

/// <summary>A message from a page to the game. The constants are actions that a message can have.</summary>
public class BrowserDialogMessage
{
    public const string DeepLinkClicked = "DEEPLINK_CLICK";
    public const string ChatLoaded = "CHAT_LOADED";
    public const string HideCloseButton = "HIDE_CLOSE_BUTTON";
    public const string ExitCodeUserCanceled = "USER_CANCELED";

    public string? action { get; set; }
    public object? payload { get; set; }
    public string? message { get; set; }
    public string? exitCode { get; set; }
}
