namespace Browser.Ng.Dialogs;

/// <summary>The texts that the dialog shows itself, not the page.</summary>
public class DialogMessages
{
    public string? RetryMessage { get; set; }
}
