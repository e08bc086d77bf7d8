namespace Kestrane.Ombrix;

/// <summary>A switch with two states, which are stored under its id.</summary>
public sealed class ToggleButton : BaseButton
{
    [SceneData] internal int InitialState;

    public readonly SceneEvent OnToggleOn = new(), OnToggleOff = new(), InitialStateOn = new(), InitialStateOff = new();

    private int state;

    public int GetState() => state;

    public override void Created()
    {
        base.Created();
        OnClick.Add(OnButtonClicked);
        clickButton?.IsSwitch = true;
        LoadState();
    }

    public override void Enabled()
    {
        base.Enabled();
        LoadState();
        (state == 1 ? InitialStateOn : InitialStateOff).Raise();
    }

    public void OnButtonClicked()
    {
        (state == 1 ? OnToggleOff : OnToggleOn).Raise();
        state ^= 1;
        if (id.Length == 0)
            return;

        Host.Preferences.SetInt(id, state);
        Host.Preferences.Save();
    }

    private void LoadState() => state = id.Length == 0 ? InitialState : Host.Preferences.GetInt(id, InitialState);
}
