namespace Kestrane.Ombrix;

/// <summary>The menu over the board: a button that opens and closes its panel.</summary>
public sealed class MainMenu : Component, INavigateable, IInteractable
{
    [SceneData] internal ToggleButton menuButton = null!;
    [SceneData] internal MenuPanel panel = null!;

    /// <summary>Shows how many entries have news.</summary>
    [SceneData] internal Badge badge = null!;

    public readonly SceneEvent OnMenuButtonClicked = new(), OnMenuButtonClose = new();

    public override void Created()
    {
        base.Created();
        menuButton.OnToggleOn.Add(OnMenuButtonClicked.Raise);
        menuButton.OnToggleOff.Add(OnMenuButtonClose.Raise);
    }

    public void SetInteractable(bool isInteractable) => menuButton.SetInteractable(isInteractable);

    public void SetNotification(int notificationCount)
    {
        if (notificationCount < 1)
            badge.Hide();
        else
            badge.Show(notificationCount);
    }

    public void MenuTrigger() => menuButton.clickButton?.Click();

    public void OnNavigation() => MenuTrigger();
}
