namespace Kestrane.Ombrix;

/// <summary>A message with up to three answers: confirm, cancel and close.</summary>
public class DynamicPopup : PopUp
{
    private const string UPDATE = "update_to_new_version";
    private const string CANCEL = "update_version_cancel";

    [SceneData] internal Label? text;
    [SceneData] internal Button? confirmButton, cancelButton;

    /// <summary>Off: only a button ends it.</summary>
    [SceneData] internal bool ignoreBackButton;

    /// <summary>Says which wording was confirmed.</summary>
    [SceneData] internal string popupVersion = "";

    private string confirmLabel = "", confirmation = "";
    private bool closesOnConfirm, confirmsAgain, isConfirmed, isCancelled;

    public event Action<string>? OnConfirmClicked, OnCancelClicked;

    public override void Created()
    {
        base.Created();
        confirmLabel = confirmButton?.Label?.Text ?? "";
        confirmButton?.OnClick.Add(Confirm);
        cancelButton?.OnClick.Add(() =>
        {
            Cancel();
            Close();
        });
    }

    /// <summary>Any answer closes it.</summary>
    public void Render(bool isCloseAvailable)
    {
        HideCloseButton(!isCloseAvailable);
        confirmation = popupVersion;
        (closesOnConfirm, confirmsAgain) = (true, false);
        isConfirmed = isCancelled = false;
    }

    public void Render(bool isCloseAvailable, string message)
    {
        Render(isCloseAvailable);
        SetText(message);
    }

    /// <summary>Asks for an update. A retryable confirm button can be pressed again and again.</summary>
    public void Render(bool isCloseAvailable, bool isCloseAfterUpdateClick, bool isConfirmationRetryable, string message)
    {
        Render(isCloseAvailable, message);
        confirmation = UPDATE;
        (closesOnConfirm, confirmsAgain) = (isCloseAfterUpdateClick, isConfirmationRetryable);
    }

    /// <summary>Without a text, the button says again what it said at first.</summary>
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

    private void SetText(string message)
    {
        if (text.Exists())
            text.Text = message;
    }

    private void Confirm()
    {
        if (isConfirmed && !confirmsAgain)
            return;

        isConfirmed = true;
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
