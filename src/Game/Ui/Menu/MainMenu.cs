namespace Kestrane.Ombrix;

/// <summary>The menu over the board: a button that opens and closes its panel.</summary>
public sealed class MainMenu : Component, INavigateable, IInteractable
{
    [SceneData] internal ToggleButton menuButton = null!;
    [SceneData] internal MenuPanel panel = null!;

    /// <summary>Shows how many entries have news.</summary>
    [SceneData] internal Badge badge = null!;

    public readonly SceneEvent OnMenuButtonClicked = new(), OnMenuButtonClose = new();

    /// <summary>Whether the player may open the menu.</summary>
    private bool canBeOpened = true;

    public bool IsOpen { get; private set; }

    public override void Created()
    {
        base.Created();
        menuButton.OnToggleOn.Add(() =>
        {
            IsOpen = true;
            OnMenuButtonClicked.Raise();
        });
        menuButton.OnToggleOff.Add(() =>
        {
            IsOpen = false;
            menuButton.SetInteractable(canBeOpened);
            OnMenuButtonClose.Raise();
        });
    }

    /// <summary>An open menu can always be closed: what has locked it may be waiting for a press below it.</summary>
    public void SetInteractable(bool isInteractable)
    {
        canBeOpened = isInteractable;
        menuButton.SetInteractable(canBeOpened || IsOpen);
    }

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
