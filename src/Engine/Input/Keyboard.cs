namespace Kestrane.Engine;

/// <summary>The keyboard, and the component that has its focus.</summary>
internal sealed class Keyboard
{
    /// <summary>Keys and letters as they came: a slow frame may hold several. A letter has no key.</summary>
    private readonly Queue<(Keys Key, bool IsDown, char Letter)> changes = new();
    private readonly HashSet<Keys> down = [];
    private readonly HashSet<Keys> wentDown = [];

    /// <summary>Without a window, the clipboard holds only what the game has copied itself.</summary>
    public Keyboard()
    {
        string copied = "";
        (ReadClipboard, WriteClipboard) = (() => copied, text => copied = text);
    }

    public KeyTarget? Focused
    {
        get => field.Exists() ? field : null;
        set
        {
            if (field == value)
                return;

            KeyTarget? before = field;
            field = value;
            before?.ShowFocus();
            value?.ShowFocus();
        }
    }

    public bool BackWentDown { get; private set; }

    /// <summary>The text that another program, or this one, has copied.</summary>
    public Func<string> ReadClipboard { get; set; }
    public Action<string> WriteClipboard { get; set; }

    public bool IsDown(Keys key) => down.Contains(key);
    public bool WentDown(Keys key) => wentDown.Contains(key);
    public void Press(Keys key, bool isDown) => changes.Enqueue((key, isDown, default));
    public void Type(char letter) => changes.Enqueue((Keys.None, true, letter));
    public void ReleaseAll() => down.Clear();

    public void BeginFrame()
    {
        wentDown.Clear();
        if (Focused is { SceneObject.IsActiveInScene: false })
            Focused = null;

        while (changes.TryDequeue(out (Keys Key, bool IsDown, char Letter) change))
        {
            if (change.Key == Keys.None)
                Type(Focused, change.Letter);
            else if (change.IsDown)
                GoDown(change.Key);
            else
                down.Remove(change.Key);
        }

        BackWentDown = WentDown(Keys.Escape) || WentDown(Keys.BrowserBack);
        if (Focused is not { } target || !(BackWentDown || WentDown(Keys.Enter)))
            return;

        // The first press of Escape only ends the focus.
        Focused = null;
        BackWentDown = false;
        if (WentDown(Keys.Enter))
            target.Finish();
    }

    /// <summary>Ctrl+V also brings a letter on a Cyrillic keyboard.</summary>
    private void Type(KeyTarget? target, char letter)
    {
        if (char.IsControl(letter) || !IsCommandDown)
            target?.Type(letter);
    }

    /// <summary>A key that is held repeats itself, which counts only for a text.</summary>
    private void GoDown(Keys key)
    {
        if (down.Add(key))
            wentDown.Add(key);
        if (IsPaste(key))
            Focused?.Paste(ReadClipboard());
        else if (key == Keys.A && IsCommandDown)
            Focused?.ChooseAll();
        else
            Focused?.Press(key);
    }

    /// <summary>On Windows, Ctrl and Alt together type what AltGr does, such as the Polish "ą" with A.</summary>
    private bool IsCommandDown => OperatingSystem.IsMacOS()
        ? IsDown(Keys.LeftWindows) || IsDown(Keys.RightWindows)
        : (IsDown(Keys.LeftControl) || IsDown(Keys.RightControl)) && !IsDown(Keys.LeftAlt) && !IsDown(Keys.RightAlt);

    private bool IsPaste(Keys key) => key switch
    {
        Keys.V => IsCommandDown,
        Keys.Insert => IsDown(Keys.LeftShift) || IsDown(Keys.RightShift),
        _ => false
    };
}
