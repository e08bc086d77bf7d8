namespace Kestrane.Ombrix;

/// <summary>Asks a question with yes and no. Both buttons close the popup.</summary>
public class AreYouSurePopup : PopUp
{
    [SceneData] internal Button confirmButton = null!, cancelButton = null!;

    public readonly SceneEvent OnConfirmButton = new(), OnCloseButton = new();

    /// <summary>Opens the question. Returns whether the player has said yes.</summary>
    public async Task<bool> Ask(Popups popups)
    {
        bool isConfirmed = false;
        WhileOpen(OnConfirmButton, () => isConfirmed = true);
        await popups.OpenAndBlockUntilDeactivated(this);
        return isConfirmed;
    }

    public override void Created()
    {
        base.Created();
        confirmButton.OnClick.Add(() =>
        {
            OnConfirmButton.Raise();
            Close();
        });
        cancelButton.OnClick.Add(() =>
        {
            OnCloseButton.Raise();
            Close();
        });
    }
}
