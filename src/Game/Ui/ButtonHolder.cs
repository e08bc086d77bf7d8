namespace Kestrane.Ombrix;

/// <summary>Reports the clicks of a group of buttons in one place, each with its id and state.</summary>
public class ButtonHolder : Component
{
    [SceneData] internal List<BaseButton> myButtons = [];

    /// <summary>The id of the button and its new state, which is 1 for one that has none.</summary>
    public readonly SceneEvent<string, int> OnBaseButtonClick = new();

    public override void Started()
    {
        base.Started();
        foreach (BaseButton button in myButtons)
            button.OnClick.Add(() => OnBaseButtonClick.Raise(button.id, button is ToggleButton toggle ? toggle.GetState() : 1));
    }
}
