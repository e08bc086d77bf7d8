namespace Kestrane.Engine;

/// <summary>A component that can have the focus of the keyboard: keys trigger nothing else then. Enter and Escape end that.</summary>
public abstract class KeyTarget : Component
{
    protected bool IsFocused => Host.Input.Focused == this;

    public override void Disabled()
    {
        if (IsFocused)
            Host.Input.Focused = null;
    }

    /// <summary>Takes the focus, as a click does.</summary>
    public virtual void Focus() => Host.Input.Focused = this;

    /// <summary>Called for each typed letter, and with '\b' for a backspace.</summary>
    protected internal abstract void Type(char letter);

    /// <summary>Called for each key that goes down, and again and again while it is held.</summary>
    protected internal abstract void Press(Keys key);

    /// <summary>Called in place of the keys for pasting.</summary>
    protected internal abstract void Paste(string copied);

    /// <summary>Called in place of the keys for selecting everything.</summary>
    protected internal virtual void ChooseAll() => Press(Keys.A);

    /// <summary>Return was pressed: the player is done.</summary>
    protected internal virtual void Finish() { }

    protected internal virtual void ShowFocus() { }
}
