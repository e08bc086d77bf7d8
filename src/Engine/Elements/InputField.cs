namespace Kestrane.Engine;

public sealed class InputField : Component, IClickTarget
{
    private const string CARET = "|";

    private Label? label;
    private Label? hint;

    public string Text
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            ShowText();
            OnChange.Raise(value);
        }
    } = "";

    public bool DigitsOnly { get; set; }

    /// <summary>Raised with the whole text after every change.</summary>
    public SceneEvent<string> OnChange { get; } = new();

    private bool IsFocused => Host.Input.Focused == this;

    public override void Disabled()
    {
        if (IsFocused)
            Host.Input.Focused = null;
    }

    void IClickTarget.Click(Vector2 windowPoint) => Host.Input.Focused = this;

    internal void SetLabels(Label text, Label hintText)
    {
        (label, hint) = (text, hintText);
        ShowText();
    }

    internal void ShowFocus() => ShowText();

    internal void Type(char letter)
    {
        if (letter == '\b')
            Text = RemoveLast(Text);
        else if (!char.IsControl(letter) && (!DigitsOnly || char.IsAsciiDigit(letter)))
            Text += letter;
    }

    private static string RemoveLast(string text)
    {
        int length = Math.Max(0, text.Length - 1);
        return text[..(length > 0 && char.IsLowSurrogate(text[length]) ? length - 1 : length)];
    }

    private void ShowText()
    {
        if (label is null || hint is null)
            return;

        label.Text = Label.Escape(Text) + (IsFocused ? CARET : "");
        hint.SceneObject.SetActive(Text.Length == 0 && !IsFocused);
    }
}
