namespace Kestrane.Engine;

public sealed class InputField : Component
{
    public string Text { get; set; }
    public bool DigitsOnly { get; set; }

    /// <summary>Raised with the whole text after every change.</summary>
    public SceneEvent<string> OnChange { get; }
}
