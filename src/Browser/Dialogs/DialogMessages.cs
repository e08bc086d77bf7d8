namespace Browser.Ng.Dialogs;

/// <summary>The texts that a dialog itself can show.</summary>
public class DialogMessages
{
    public string? RetryMessage { get; set; }
}
