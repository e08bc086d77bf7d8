namespace Kestrane.Engine;

/// <summary>Something that can have the keys to itself: they mean nothing else then. Enter and Escape end that.</summary>
public abstract class KeyTarget : Component
{
    protected bool IsFocused => Host.Input.Focused == this;

    public override void Disabled()
    {
        if (IsFocused)
            Host.Input.Focused = null;
    }

    /// <summary>As if it had been clicked: what is typed goes here.</summary>
    public virtual void Focus() => Host.Input.Focused = this;

    /// <summary>A backspace is one too.</summary>
    protected internal abstract void Type(char letter);

    /// <summary>Every key that goes down, again and again while it is held.</summary>
    protected internal abstract void Press(Keys key);

    /// <summary>In place of the keys that mean it.</summary>
    protected internal abstract void Paste(string copied);

    /// <summary>In place of the keys that mean it.</summary>
    protected internal virtual void ChooseAll() => Press(Keys.A);

    /// <summary>Return was pressed: the player is done.</summary>
    protected internal virtual void Finish() { }

    protected internal virtual void ShowFocus() { }
}
