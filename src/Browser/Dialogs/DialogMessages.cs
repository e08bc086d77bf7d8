namespace Browser.Ng.Dialogs;

/// <summary>What a dialog may say by itself.</summary>
public class DialogMessages
{
    public string? RetryMessage { get; set; }
}
