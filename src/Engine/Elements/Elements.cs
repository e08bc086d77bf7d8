namespace Kestrane.Engine;

/// <summary>New parts, each last in its parent and so on top. Pictures go by their asset names.</summary>
public static class Elements
{
    private const float INPUT_WIDTH = 480f;
    private const float INPUT_MARGIN = 24f;
    private const float TRACK_RIM = 4f;

    public static Image Image(this Component parent, string picture)
    {
        Image image = parent.Add<Image>(picture);
        image.Picture = parent.Host.Assets.GetPicture(picture);
        return image;
    }

    public static Label Text(this Component parent, string text, TextStyle style)
    {
        Label label = parent.Add<Label>("Text");
        label.Style = style;
        label.Text = text;

        // The shadow and the folds of a drawn ribbon or button belong to its border: the middle is what lies between.
        if (parent.SceneObject.Get<Image>() is { IsBackground: false, Picture.Border: var border })
            label.Rect.AnchoredPosition = new Vector2(border.Left - border.Right, border.Bottom - border.Top) / 2f;

        return label;
    }

    public static Button Button(this Component parent, string text, ButtonStyle style)
    {
        Image image = parent.Image(style.Picture);
        Button button = image.With<Button>();
        button.SceneObject.Name = text.Length > 0 ? text : style.Picture;
        button.SetLook(style, image, button.Text(text, style.Text));
        return button;
    }

    /// <summary>A button without a look of its own: whatever lies in it can be pressed.</summary>
    public static Button Button(this Component parent) => parent.Add<Button>("Button");

    /// <param name="filling">Covers the track as far as the knob.</param>
    public static Slider Slider(this Component parent, string track, string knob, string filling)
    {
        Slider slider = parent.Image(track).With<Slider>();
        slider.SceneObject.Name = "Slider";
        Image covered = slider.Image(filling).Fill(TRACK_RIM);
        covered.FillAmount = slider.Value;
        slider.OnChange.Add(value => covered.FillAmount = value);
        slider.SetKnob(slider.Image(knob).Rect);
        return slider;
    }

    public static InputField Input(this Component parent, string hint, TextStyle style)
    {
        InputField field = parent.Add<InputField>("Input").Sized(INPUT_WIDTH, style.Size + 2f * INPUT_MARGIN);
        Label shown = field.Text("", style).Fill(INPUT_MARGIN);
        Label hintText = field.Text(hint, style with { Color = style.Color * 0.5f }).Fill(INPUT_MARGIN);
        field.SetLabels(shown, hintText);
        return field;
    }
}
