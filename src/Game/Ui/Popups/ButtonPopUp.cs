namespace Kestrane.Ombrix;

/// <summary>A popup with an additional button, whose action its feature sets.</summary>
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
