namespace Kestrane.Ombrix;

/// <summary>Yes or no; either closes it.</summary>
public class AreYouSurePopup : PopUp
{
    [SceneData] internal Button confirmButton = null!, cancelButton = null!;

    public readonly SceneEvent OnConfirmButton = new(), OnCloseButton = new();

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
