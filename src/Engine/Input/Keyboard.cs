namespace Kestrane.Engine;

/// <summary>The keys, and the field into which they type.</summary>
internal sealed class Keyboard
{
    private readonly Queue<(Keys Key, bool IsDown)> changes = new();
    private readonly Queue<char> letters = new();
    private readonly HashSet<Keys> down = [];
    private readonly HashSet<Keys> wentDown = [];

    public InputField? Focused
    {
        get => field.Exists() ? field : null;
        set
        {
            if (field == value)
                return;

            InputField? before = field;
            field = value;
            before?.ShowFocus();
            value?.ShowFocus();
        }
    }

    public bool BackWentDown { get; private set; }

    /// <summary>The text that another program, or this one, has copied.</summary>
    public Func<string> ReadClipboard { get; set; } = static () => "";

    public bool IsDown(Keys key) => down.Contains(key);
    public bool WentDown(Keys key) => wentDown.Contains(key);
    public void Press(Keys key, bool isDown) => changes.Enqueue((key, isDown));
    public void Type(char letter) => letters.Enqueue(letter);
    public void ReleaseAll() => down.Clear();

    public void BeginFrame()
    {
        wentDown.Clear();
        while (changes.TryDequeue(out (Keys Key, bool IsDown) change))
        {
            // A key that is held repeats itself.
            if (!change.IsDown)
            {
                down.Remove(change.Key);
                continue;
            }

            if (down.Add(change.Key))
                wentDown.Add(change.Key);
            if (IsPaste(change.Key))
                Focused?.Paste(ReadClipboard());
            else
                Focused?.Press(change.Key);
        }

        BackWentDown = WentDown(Keys.Escape) || WentDown(Keys.BrowserBack);
        if (Focused is { SceneObject.IsActiveInScene: false })
            Focused = null;

        while (letters.TryDequeue(out char letter))
            Focused?.Type(letter);

        if (Focused is null || !(BackWentDown || WentDown(Keys.Enter)))
            return;

        // The first back only puts the keys away.
        Focused = null;
        BackWentDown = false;
    }

    private bool IsPaste(Keys key) => key switch
    {
        Keys.V when OperatingSystem.IsMacOS() => IsDown(Keys.LeftWindows) || IsDown(Keys.RightWindows),
        Keys.V => IsDown(Keys.LeftControl) || IsDown(Keys.RightControl),
        Keys.Insert => IsDown(Keys.LeftShift) || IsDown(Keys.RightShift),
        _ => false
    };
}
