namespace Kestrane.Engine;

/// <summary>New parts, each last in its parent and so on top. Pictures go by their asset names.</summary>
public static class Elements
{
    public static Image Image(this Component parent, string picture) => throw null!;
    public static Label Text(this Component parent, string text, TextStyle style) => throw null!;
    public static Button Button(this Component parent, string text, ButtonStyle style) => throw null!;

    /// <summary>A button without a look of its own: whatever lies in it can be pressed.</summary>
    public static Button Button(this Component parent) => throw null!;
    public static Slider Slider(this Component parent, string track, string knob) => throw null!;
    public static InputField Input(this Component parent, string hint, TextStyle style) => throw null!;
}
