namespace Kestrane.Ombrix;

/// <summary>A popup with one more button, which does what its feature says.</summary>
public class ButtonPopUp : PopUp
{
    [SceneData] internal Button? button;

    public readonly SceneEvent OnButtonClicked = new();

    public override void Created()
    {
        base.Created();
        button?.OnClick.Add(OnButtonClicked.Raise);
    }
}
