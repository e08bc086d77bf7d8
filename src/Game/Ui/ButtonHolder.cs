namespace Kestrane.Ombrix;

/// <summary>Reports the clicks of a group of buttons in one place, each with its id and state.</summary>
public class ButtonHolder : Component
{
    [SceneData] internal List<BaseButton> myButtons = [];

    /// <summary>Raised with the button's id and its new state; the state is 1 for buttons that have none.</summary>
    public readonly SceneEvent<string, int> OnBaseButtonClick = new();

    public override void Started()
    {
        base.Started();
        foreach (BaseButton button in myButtons)
            button.OnClick.Add(() => OnBaseButtonClick.Raise(button.id, button is ToggleButton toggle ? toggle.GetState() : 1));
    }
}
