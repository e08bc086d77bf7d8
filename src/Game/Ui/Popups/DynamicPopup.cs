namespace Kestrane.Ombrix;

/// <summary>A message with up to three answers: confirm, cancel and close.</summary>
public class DynamicPopup : PopUp
{
    private const string UPDATE = "update_to_new_version";
    private const string CANCEL = "update_version_cancel";

    [SceneData] internal Label? text;
    [SceneData] internal Button? confirmButton, cancelButton;
    [SceneData] internal Timer? popupTimer;

    /// <summary>If set, the back key doesn't close the popup.</summary>
    [SceneData] internal bool ignoreBackButton;

    /// <summary>Identifies the text that the player has confirmed.</summary>
    [SceneData] internal string popupVersion = "";

    /// <summary>Raised with the address of a link in the text, or that of the confirm button.</summary>
    public readonly SceneEvent<string> OnRedirect = new();

    private string confirmLabel = "", confirmation = "", confirmAddress = "";
    private bool closesOnConfirm, confirmsAgain, isConfirmed, isCancelled;

    public event Action<string>? OnConfirmClicked, OnCancelClicked;

    public override void Created()
    {
        base.Created();
        confirmLabel = confirmButton?.Label?.Text ?? "";
        text?.OnLink.Add(OnRedirect.Raise);
        confirmButton?.OnClick.Add(Confirm);
        cancelButton?.OnClick.Add(() =>
        {
            Cancel();
            Close();
        });
    }

    /// <summary>Shows the popup. Every answer closes it.</summary>
    public void Render(bool isCloseAvailable)
    {
        HideCloseButton(!isCloseAvailable);
        popupTimer?.StopTimer(hideTimer: true);
        (confirmation, confirmAddress) = (popupVersion, "");
        (closesOnConfirm, confirmsAgain) = (true, false);
        isConfirmed = isCancelled = false;
    }

    public void Render(bool isCloseAvailable, string message)
    {
        Render(isCloseAvailable);
        if (text.Exists())
            text.Text = message;
    }

    /// <summary>Asks the player to update the game. A retryable confirm button can be pressed repeatedly.</summary>
    /// <param name="url">The page that the confirm button opens; empty for none.</param>
    public void Render(
        bool isCloseAvailable, bool isCloseAfterUpdateClick, bool isConfirmationRetryable, string message, string url = "")
    {
        Render(isCloseAvailable, message);
        (confirmation, confirmAddress) = (UPDATE, url);
        (closesOnConfirm, confirmsAgain) = (isCloseAfterUpdateClick, isConfirmationRetryable);
    }

    /// <summary>Shows a message with a countdown. The popup stays open when it ends.</summary>
    public void Render(bool isCloseAvailable, string message, int remainingTimeInSeconds)
    {
        Render(isCloseAvailable, isCloseAfterUpdateClick: false, isConfirmationRetryable: true, message);
        popupTimer?.StartTimer(remainingTimeInSeconds);
    }

    /// <summary>An empty text restores the button's first one.</summary>
    public void UpdateConfirmButton(bool interactable, string buttonText)
    {
        if (!confirmButton.Exists())
            return;

        confirmButton.IsInteractable = interactable;
        confirmButton.Label?.Text = buttonText == "" ? confirmLabel : buttonText;
    }

    public override void OnNavigation()
    {
        if (!ignoreBackButton)
            base.OnNavigation();
    }

    public override void OnClosButtonClick()
    {
        Cancel();
        base.OnClosButtonClick();
    }

    private void Confirm()
    {
        if (isConfirmed && !confirmsAgain)
            return;

        isConfirmed = true;
        if (confirmAddress.Length > 0)
            OnRedirect.Raise(confirmAddress);
        OnConfirmClicked.Raise(confirmation);
        if (closesOnConfirm)
            Close();
    }

    private void Cancel()
    {
        if (isCancelled)
            return;

        isCancelled = true;
        OnCancelClicked.Raise(CANCEL);
    }
}
