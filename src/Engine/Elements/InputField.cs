namespace Kestrane.Engine;

public sealed class InputField : KeyTarget, IClickTarget
{
    private const string CARET = "|";
    private const char HIDDEN = '•';

    private Label? label;
    private Label? hint;
    private string text = "";

    /// <summary>Typed text is inserted before the character with this index.</summary>
    private int caret;

    /// <summary>The next letter replaces the whole text, so that a suggested name needn't be erased letter by letter.</summary>
    private bool isAllChosen;

    public string Text
    {
        get => text;
        set => Change(value, value.Length);
    }

    public bool DigitsOnly { get; set; }

    /// <summary>Hides the text, so that it can't be read over the player's shoulder.</summary>
    public bool IsSecret { get; set; }

    /// <summary>Raised with the whole text after every change.</summary>
    public SceneEvent<string> OnChange { get; } = new();

    /// <summary>Return was pressed: the player is done.</summary>
    public SceneEvent OnEnter { get; } = new();

    /// <summary>The player goes on to the next field.</summary>
    public SceneEvent OnTab { get; } = new();

    /// <summary>The first call selects the whole text, so that typing replaces it. The next one lets the player change the text at its end.</summary>
    public override void Focus()
    {
        bool isNew = !IsFocused;
        FocusAtEnd();
        if (isNew)
            ChooseAll();
    }

    /// <summary>Lets the player type on at the end of the text.</summary>
    public void FocusAtEnd()
    {
        base.Focus();
        MoveCaret(text.Length);
    }

    /// <summary>A double click selects the whole text, too, so that it doesn't take back what its first click has done.</summary>
    void IClickTarget.Click(Vector2 windowPoint)
    {
        Focus();
        if (Host.Input.IsSecondClick)
            ChooseAll();
    }

    internal void SetLabels(Label shown, Label hintText)
    {
        (label, hint) = (shown, hintText);
        ShowText();
    }

    protected internal override void ShowFocus() => ShowText();
    protected internal override void Finish() => OnEnter.Raise();

    protected internal override void Type(char letter)
    {
        if (letter == '\b')
            Replace(isAllChosen ? caret : FindBefore(caret), caret, "");
        else if (IsAllowed(letter))
            Replace(caret, caret, letter.ToString());
    }

    protected internal override void Press(Keys key)
    {
        switch (key)
        {
            case Keys.Left:
                MoveCaret(FindBefore(caret));
                break;
            case Keys.Right:
                MoveCaret(FindAfter(caret));
                break;
            case Keys.Home:
                MoveCaret(0);
                break;
            case Keys.End:
                MoveCaret(text.Length);
                break;
            case Keys.Tab:
                OnTab.Raise();
                break;
            case Keys.Delete:
                Replace(caret, isAllChosen ? caret : FindAfter(caret), "");
                break;
        }
    }

    /// <summary>Inserts what could have been typed, and leaves out the rest.</summary>
    protected internal override void Paste(string copied) => Replace(caret, caret, string.Concat(copied.Where(IsAllowed)));

    protected internal override void ChooseAll()
    {
        (caret, isAllChosen) = (text.Length, text.Length > 0);
        ShowText();
    }

    private bool IsAllowed(char letter) => !char.IsControl(letter) && (!DigitsOnly || char.IsAsciiDigit(letter));

    private void Replace(int start, int end, string by)
    {
        if (isAllChosen)
            (start, end) = (0, text.Length);
        Change(text[..start] + by + text[end..], start + by.Length);
    }

    private void Change(string changed, int newCaret)
    {
        if (text == changed)
            return;

        (text, caret, isAllChosen) = (changed, newCaret, false);
        ShowText();
        OnChange.Raise(changed);
    }

    private void MoveCaret(int place)
    {
        (caret, isAllChosen) = (place, false);
        ShowText();
    }

    // A letter may be a pair of characters.
    private int FindBefore(int place) => place < 2 || !char.IsSurrogatePair(text, place - 2) ? Math.Max(0, place - 1) : place - 2;
    private int FindAfter(int place) =>
        place + 1 >= text.Length || !char.IsSurrogatePair(text, place) ? Math.Min(text.Length, place + 1) : place + 2;

    private void ShowText()
    {
        if (label is null || hint is null)
            return;

        label.Text = !IsFocused ? Write(text) : isAllChosen ? $"<u>{Write(text)}</u>" : Write(text[..caret]) + CARET + Write(text[caret..]);
        hint.SceneObject.SetActive(text.Length == 0 && !IsFocused);
    }

    private string Write(string part) => IsSecret ? new string(HIDDEN, part.Length) : Label.Escape(part);
}
