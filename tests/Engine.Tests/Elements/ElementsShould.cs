namespace Kestrane.Engine.Tests;

public class ElementsShould : IDisposable
{
    private static readonly TextStyle text = new("None", 40f, Color.Black);

    private readonly HeadlessGame game = new(typeof(ElementsShould).Assembly);
    private readonly Rect canvas;

    public ElementsShould() => canvas = game.Host.Scenes.Active.AddCanvas("Canvas");

    public void Dispose() => game.Dispose();

    [Fact]
    public void TypeIntoTheFieldThatWasClicked()
    {
        List<string> seen = [];
        InputField name = canvas.Input("Your name", text).At(Spot.Top);
        InputField number = canvas.Input("Number", text).At(Spot.Bottom);
        number.DigitsOnly = true;
        name.OnChange.Add(seen.Add);

        game.Type(name, "<b>Z\b");
        game.Type(number, "a1b2");
        game.Host.Input.PressKey(Keys.Escape, isPressed: true);
        game.Host.Input.PressKey(Keys.Escape, isPressed: false);
        game.Host.Input.TypeLetter('3');
        game.RunFrame();
        Assert.False(game.Host.Input.BackWentDown);
        game.Host.Input.TypeLetter('4');
        game.RunFrame();

        Assert.Equal(["<", "<b", "<b>", "<b>Z", "<b>"], seen);
        Assert.Equal("123", number.Text);
        game.PressBack();
        Assert.True(game.Host.Input.BackWentDown);
    }

    [Fact]
    public void TakeNoLetterForACommandButThoseOfAltGr()
    {
        InputField field = canvas.Input("Anything", text);
        game.Type(field, "1");
        game.Host.Input.PressKey(Keys.LeftControl, isPressed: true);
        game.Host.Input.TypeLetter('м');
        game.Host.Input.PressKey(Keys.RightAlt, isPressed: true);
        game.Host.Input.PressKey(Keys.A, isPressed: true);
        game.Host.Input.TypeLetter('ą');
        game.RunFrame();
        Assert.Equal("1ą", field.Text);
    }

    [Theory]
    [InlineData("123^")]
    [InlineData("1^23", Keys.Left, Keys.Left)]
    [InlineData("^", Keys.LeftControl, Keys.A)]
    [InlineData("^", Keys.LeftControl, Keys.A, Keys.Delete)]
    [InlineData("12^3", Keys.LeftControl, Keys.A, Keys.Left)]
    [InlineData("^123", Keys.Home, Keys.Left)]
    [InlineData("12^3", Keys.Home, Keys.Right, Keys.Right)]
    [InlineData("123^", Keys.Left, Keys.End, Keys.Right, Keys.Delete)]
    [InlineData("^3", Keys.Home, Keys.Delete, Keys.Delete)]
    [InlineData("1\U0001F33E2^23", Keys.Left, Keys.Left, Keys.LeftControl, Keys.V)]
    [InlineData("1^223", Keys.Left, Keys.Left, Keys.LeftControl, Keys.V, Keys.Left, Keys.Left, Keys.Delete)]
    public void EditAtTheCaret(string expected, params Keys[] keys)
    {
        InputField field = canvas.Input("Anything", text);
        game.Host.Input.Copy("\U0001F33E\r\n2");
        game.Type(field, "123");
        foreach (Keys key in keys)
            game.Host.Input.PressKey(key, isPressed: true);
        foreach (Keys key in keys)
            game.Host.Input.PressKey(key, isPressed: false);

        game.Host.Input.TypeLetter('^');
        game.RunFrame();
        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void ReplaceTheTextOfAFieldUnlessItIsClickedAgainLater()
    {
        InputField field = canvas.Input("Your name", text);
        field.Text = "Islander5452";

        game.Type(field, "Wilma");
        Assert.Equal("Wilma", field.Text);

        game.Run(1f);
        game.Type(field, "\b!");
        Assert.Equal("Wilm!", field.Text);

        game.Run(1f);
        game.Click(field);
        game.Type(field, "Ada");
        Assert.Equal("Ada", field.Text);
    }

    [Fact]
    public void SlideToThePlaceWhereTheyArePressedAndDragged()
    {
        Slider slider = canvas.Add<Slider>().Sized(500f, 100f);
        Rect knob = slider.Area().Sized(100f, 100f);
        slider.SetKnob(knob);
        List<float> seen = [];
        slider.OnChange.Add(seen.Add);

        game.Click(slider);
        Assert.Equal([0.5f], seen);

        game.Drag(slider, new Vector2(100f, 0f));
        Assert.Equal(0.75f, slider.Value, 0.001f);
        Assert.Equal(slider.Rect.Position.X + 100f, knob.Position.X, 0.01f);

        game.Drag(slider, new Vector2(400f, 0f));
        Assert.Equal(1f, slider.Value);
        Assert.Equal(slider.Rect.Corners[2].X, knob.Corners[2].X, 0.01f);
    }

    [Fact]
    public void ReportWhenAButtonIsHeldAndReleased()
    {
        Button button = canvas.Button().Sized(100f, 100f);
        List<bool> held = [];
        button.OnPress.Add(held.Add);

        game.Press(button);
        Assert.Equal([true], held);
        game.Release();
        Assert.Equal([true, false], held);

        button.IsInteractable = false;
        game.Click(button);
        Assert.Equal(2, held.Count);
    }

    [Fact]
    public void EndWhereATweenTakesThemWhateverTheLayoutDoes()
    {
        Rect row = canvas.Row(gap: 10f);
        Rect thing = row.Area().Sized(100f, 100f);
        Rect target = canvas.Area().Sized(100f, 100f).At(Spot.BottomLeft, 40f, 60f);
        Label counter = canvas.Text("0", text).At(Spot.Top);

        thing.SetParent(canvas);
        thing.Position = target.Position;
        counter.Text = "1,000,000";
        game.RunFrame();
        Assert.Equal(target.Position, thing.Position);
        Assert.Equal(target.WindowPoint, thing.WindowPoint);
    }
}
