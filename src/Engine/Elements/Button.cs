namespace Kestrane.Engine;

/// <summary>
/// Takes presses on its rectangle or, in the world, on its collider. A press that is released on it is a click;
/// one that turns into scrolling is none.
/// </summary>
public sealed class Button : Component, IPressTarget, IClickTarget
{
    private Image? look;
    private ButtonStyle? style;
    private SoundSource? sound;
    private bool isPressed;

    /// <summary>Assigning a new event removes all listeners, those of the layout too.</summary>
    public SceneEvent OnClick { get; set; } = new();

    /// <summary>Raised with true when a press on it begins, and with false when that ends, as a click or not.</summary>
    public SceneEvent<bool> OnPress { get; } = new();

    /// <summary>Off: it shows its disabled look, and presses on it do nothing.</summary>
    public bool IsInteractable
    {
        get;
        set
        {
            field = value;
            ShowLook();
        }
    } = true;

    /// <summary>The next click means something else, such as the way back. A double click counts as one.</summary>
    public bool IsSwitch { get; set; }

    /// <summary>Raised by a player's click that does nothing because a group above the button is locked.</summary>
    public SceneEvent OnLockedPress { get; } = new();

    /// <summary>Raised by a player's click that does nothing because <see cref="IsInteractable"/> is off.</summary>
    public SceneEvent OnRefusedClick { get; } = new();

    public Label? Label { get; private set; }

    private bool AnswersPresses => IsInteractable && IsWithinReach;

    private bool IsWithinReach => IsEnabled && SceneObject.IsActiveInScene && Canvases.IsInteractable(Transform);

    /// <summary>As if the player had pressed it: does nothing while it is hidden or not interactable.</summary>
    public void Click()
    {
        if (!AnswersPresses)
            return;

        if (sound?.Sound is Sound click)
            sound.PlayOnce(click);

        OnClick.Raise();
    }

    internal void RefusePress()
    {
        if (IsInteractable && IsEnabled)
            OnLockedPress.Raise();
    }

    void IClickTarget.Click(Vector2 windowPoint)
    {
        if (IsInteractable)
            Click();
        else if (IsWithinReach)
            OnRefusedClick.Raise();
    }

    void IPressTarget.Press(Vector2 windowPoint)
    {
        isPressed = AnswersPresses;
        if (isPressed)
            OnPress.Raise(true);
    }

    void IPressTarget.Release(Vector2 windowPoint)
    {
        if (!isPressed)
            return;

        isPressed = false;
        OnPress.Raise(false);
    }

    internal void SetLook(ButtonStyle buttonStyle, Image image, Label label)
    {
        (style, look, Label) = (buttonStyle, image, label);
        if (buttonStyle.Sound is string name)
            sound = this.Sound(name);

        ShowLook();
    }

    private void ShowLook()
    {
        if (look is null || style is null)
            return;

        look.Picture = Host.Assets.GetPicture(IsInteractable ? style.Picture : style.DisabledPicture ?? style.Picture);
        look.Color = IsInteractable || style.DisabledPicture is not null ? Color.White : Color.LightGray;
        if (style.DisabledOutline is { } outline && Label.Exists())
            Label.Style = Label.Style with { Outline = IsInteractable ? style.Text.Outline : outline };
    }
}
