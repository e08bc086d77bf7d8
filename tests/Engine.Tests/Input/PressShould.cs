namespace Kestrane.Engine.Tests;

public class PressShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(PressShould).Assembly);
    private readonly Rect canvas;
    private readonly List<string> seen = [];

    public PressShould() => canvas = game.Host.Scenes.Active.AddCanvas("Canvas");

    public enum Interruption { FocusLost, Hidden, ParentHidden, Destroyed, Scrolled }

    private Input Input => game.Host.Input;

    public void Dispose() => game.Dispose();

    [Fact]
    public void BeAClickWhenItIsReleasedWhereItBegan()
    {
        Button one = AddButton(canvas, "one").At(Spot.Top);
        Button other = AddButton(canvas, "other").At(Spot.Bottom);

        game.Click(one);
        game.Press(one);
        Input.MoveMouse(other.Transform.WindowPoint);
        game.Release();

        Assert.Equal(["one"], seen);
    }

    [Fact]
    public void CountHoweverShortItIs()
    {
        Button button = AddButton(canvas, "short");
        Vector2 point = button.Transform.WindowPoint;
        for (int i = 0; i < 2; i++)
        {
            Input.PressMouse(isPressed: true, point);
            Input.PressMouse(isPressed: false, point);
        }

        game.RunFrame();
        Assert.Equal(["short", "short"], seen);
        Assert.True(Input.PointerWentDown && Input.PointerWentUp);

        game.RunFrame();
        Assert.False(Input.PointerWentDown || Input.PointerWentUp);
    }

    [Fact]
    public void BringWheelAndKeysToTheirHandlers()
    {
        Map map = canvas.Scroll().Fill().Content.Area().Sized(500f, 5000f).Add<Map>().Sized(300f, 300f).At(Spot.Top);
        map.With<Image>().Picture = new Picture();
        game.Click(map);
        Input.TurnWheel(Vector2.UnitY);
        Input.TypeLetter('a');
        game.PressBack();
        Assert.False(Input.BackWentDown);
        game.PressBack();
        Assert.True(Input.BackWentDown);
        Assert.Equal(["a", "Escape", "wheel 1"], map.Seen);
    }

    [Theory]
    [InlineData(Interruption.FocusLost)]
    [InlineData(Interruption.Hidden)]
    [InlineData(Interruption.ParentHidden)]
    [InlineData(Interruption.Destroyed)]
    [InlineData(Interruption.Scrolled)]
    public void AlwaysGetItsReleaseButNoClick(Interruption interruption)
    {
        ScrollView scroll = canvas.Scroll().Fill();
        Rect page = scroll.Content.Area().Sized(500f, 5000f);
        Lever lever = page.Add<Lever>().Sized(300f, 300f).At(Spot.Top);
        lever.Seen = seen;
        lever.With<Button>().OnClick.Add(() => seen.Add("click"));

        game.Press(lever);
        switch (interruption)
        {
            case Interruption.FocusLost:
                Input.LoseFocus();
                break;
            case Interruption.Hidden:
                lever.Hide();
                break;
            case Interruption.ParentHidden:
                page.Hide();
                break;
            case Interruption.Destroyed:
                lever.SceneObject.Destroy();
                break;
            case Interruption.Scrolled:
                Input.MoveMouse(Input.Mouse.Position + new Vector2(0f, 40f));
                break;
        }

        game.RunFrame();
        Assert.Equal(["press", "release"], seen);

        game.Release();
        Assert.Equal(["press", "release"], seen);
    }

    [Fact]
    public void GoOnWhenOnlyThePictureUnderThePointerGoesAway()
    {
        Lever lever = canvas.Area().Sized(300f, 300f).With<Lever>();
        lever.Seen = seen;
        Image picture = lever.Add<Image>().Fill();
        picture.Picture = new Picture();

        game.Press(lever);
        picture.Hide();
        game.RunFrame();
        Assert.Equal(["press"], seen);

        game.Release();
        Assert.Equal(["press", "release"], seen);
    }

    [Fact]
    public void ScrollOnWhenTheObjectUnderItGoesAway()
    {
        ScrollView scroll = canvas.Scroll().Fill();
        Image row = scroll.Content.Area().Sized(500f, 5000f).Add<Image>().Sized(500f, 300f).At(Spot.Top);
        row.Picture = new Picture();

        game.Press(row);
        Vector2 start = Input.Mouse.Position;
        Input.MoveMouse(start + new Vector2(0f, 100f));
        game.RunFrame();
        row.SceneObject.Destroy();
        game.RunFrame();
        Input.MoveMouse(start + new Vector2(0f, 500f));
        game.RunFrame();
        Assert.Equal(500f, scroll.Content.AnchoredPosition.Y, 20f);
    }

    [Fact]
    public void EndWithTheFocusEvenIfTheCursorIsStillHeld()
    {
        Lever lever = canvas.Area().Sized(300f, 300f).With<Lever>();
        lever.Seen = seen;
        var cursor = new HeldCursor { Position = lever.Transform.WindowPoint, IsDown = true };
        Input.Pointer = cursor;
        game.RunFrame();
        Input.LoseFocus();
        game.RunFrame();
        Assert.True(Input.PointerWentUp);
        game.RunFrame();
        Assert.Equal(["press", "release"], seen);

        cursor.IsDown = false;
        game.RunFrame();
        cursor.IsDown = true;
        game.RunFrame();
        Assert.Equal(["press", "release", "press"], seen);
    }

    [Fact]
    public void HitTheTopmostObject()
    {
        Button button = AddButton(canvas, "below");
        Rect cover = canvas.Area().Sized(400f, 400f);
        Image picture = cover.With<Image>();
        picture.Picture = new Picture();
        var error = Assert.Throws<InvalidOperationException>(() => game.Click(button));
        Assert.Contains("Canvas/Area is in the way of Canvas/below", error.Message);

        picture.IgnoresPresses = true;
        game.Click(button);

        picture.IgnoresPresses = false;
        button.Rect.Order = 1;
        game.Click(button);

        AddButton(game.Host.Scenes.Active.AddCanvas("Upper", order: 1), "above");
        Assert.Throws<InvalidOperationException>(() => game.Click(button));
        game.Host.Scenes.Active.AddCanvas("Lower", order: -1).Area().Sized(400f, 400f).With<Image>().Picture = new Picture();
        Assert.Equal(["below", "below"], seen);
    }

    [Fact]
    public void ReachTheWorldThroughAnOpening()
    {
        game.Host.Scenes.Active.Add<Camera>("Camera");
        Collider house = game.Host.Scenes.Active.Add<Collider>("House").Standing(0f, 0f, 5f);
        house.With<Button>().OnClick.Add(() => seen.Add("house"));
        AddButton(canvas, "below");
        game.Host.Scenes.Active.AddCanvas("Lower", order: -1).Area().Fill().With<Image>().Picture = new Picture();
        Assert.Throws<InvalidOperationException>(() => game.Click(house));

        canvas.Area().Fill().With<Opening>();
        game.Click(house);
        AddButton(canvas, "above");
        Assert.Throws<InvalidOperationException>(() => game.Click(house));
        Assert.Equal(["house"], seen);
    }

    [Fact]
    public void DoNothingWhereTheGroupIsSwitchedOff()
    {
        AddButton(canvas, "behind");
        Rect popup = canvas.Area().Fill();
        Button button = AddButton(popup, "in front");
        CanvasGroup group = popup.With<CanvasGroup>();

        group.IsInteractable = false;
        game.Click(button);
        button.Click();
        Assert.Empty(seen);

        group.IsInteractable = true;
        button.IsInteractable = false;
        game.Click(button);
        Assert.Empty(seen);

        button.IsInteractable = true;
        game.Click(button);
        Assert.Equal(["in front"], seen);
    }

    [Fact]
    public void NotReachObjectsHiddenByMasks()
    {
        ScrollView scroll = canvas.Scroll().Sized(400f, 400f);
        Rect column = scroll.Content.Column();
        Button first = AddButton(column, "first");
        for (int i = 0; i < 5; i++)
            AddButton(column, "next");
        Button last = AddButton(column, "last");

        Assert.Throws<InvalidOperationException>(() => game.Click(last));
        scroll.Position = Vector2.Zero;
        game.Click(last);
        Assert.Throws<InvalidOperationException>(() => game.Click(first));
        Assert.Equal(["last"], seen);
    }

    /// <summary>Whoever double-clicks a cross doesn't mean what lies behind it. What moves up in a list can be meant.</summary>
    [Theory]
    [InlineData(true, 0.2f, "first")]
    [InlineData(true, 0.6f, "first", "second")]
    [InlineData(false, 0.2f, "first", "second")]
    public void NotReachWhatItsDoubleClickHasUncovered(bool isCover, float pause, params string[] clicked)
    {
        Wheel behind = canvas.Area().Sized(300f, 300f).With<Wheel>();
        AddButton(behind.Rect, "second").At(Spot.Middle);
        Rect view = canvas.Area().Fill();
        if (isCover)
            view.With<Note>();
        AddButton(view, "first").OnClick.Add(view.Hide);

        game.Click(view.SceneObject.GetAllBelow<Button>()[0]);
        game.Run(pause);
        game.Tap();
        Assert.Equal(clicked, seen);

        game.Drag(behind, new Vector2(0f, 120f));
        Assert.Equal(120f, behind.Turned.Y, 0.1f);
    }

    /// <summary>Nor does whoever double-clicks a button mean what it opens in its place.</summary>
    [Theory]
    [InlineData(0.2f, "first")]
    [InlineData(0.6f, "first", "second")]
    public void NotReachWhatItsDoubleClickHasOpened(float pause, params string[] clicked)
    {
        Button first = AddButton(canvas, "first").At(Spot.Middle);
        Rect view = canvas.Area().Fill().Hidden();
        view.With<Note>();
        AddButton(view, "second").At(Spot.Middle);
        first.OnClick.Add(() =>
        {
            view.Show();
            view.With<Map>().Focus();
        });

        game.Click(first);
        game.Run(pause);
        game.Tap();
        Assert.Equal(clicked, seen);
        Assert.Equal(clicked.Length == 1, Input.IsTyping);
    }

    /// <summary>
    /// Nor does whoever double-clicks the switch for the full screen mean what comes to lie under the pointer there. The window takes a slow frame
    /// for the change.
    /// </summary>
    [Theory]
    [InlineData(0.2f, 60, "first")]
    [InlineData(0f, 1, "first")]
    [InlineData(0.6f, 60, "first", "second")]
    public void NotReachWhatANewSizeOfTheWindowHasMovedThere(float pause, int framesPerSecond, params string[] clicked)
    {
        Button first = AddButton(canvas, "first").At(Spot.Top);
        Button second = AddButton(canvas, "second").At(Spot.Bottom);
        first.OnClick.Add(() => game.Host.App.WindowSize = new Vector2(1400f, 1000f));

        game.Click(first);
        game.Run(pause);
        game.FramesPerSecond = framesPerSecond;
        game.Click(second);
        Assert.Equal(clicked, seen);
    }

    [Fact]
    public void GoThroughTheGapsOfAScrollView()
    {
        Button button = AddButton(canvas, "behind");
        Pager pager = game.Host.Scenes.Active.AddCanvas("Pages", order: 1).Pages().Fill();
        pager.AddPage();
        pager.AddPage();

        game.Click(button);
        game.Drag(button, new Vector2(-600f, 0f));
        Assert.Equal(["behind"], seen);
        Assert.Equal(1, pager.Page);
        Assert.True(Input.IsOverCanvas(button.Transform.WindowPoint));
        Assert.False(Input.IsOverCanvas(new Vector2(10f, 10f)));
    }

    [Fact]
    public void GiveADragToTheObjectThatHandlesIt()
    {
        ScrollView scroll = canvas.Scroll().Fill();
        Rect page = scroll.Content.Area().Sized(1080f, 5000f);
        Wheel wheel = page.Add<Wheel>().Sized(300f, 300f).At(Spot.Top);

        game.Drag(wheel, new Vector2(0f, 120f));
        Assert.Equal(120f, wheel.Turned.Y, 0.1f);
        Assert.True(wheel.IsDropped);
        Assert.Equal(1f, scroll.Position.Y);

        game.Drag(scroll, new Vector2(0f, 120f));
        Assert.NotEqual(1f, scroll.Position.Y);
    }

    [Fact]
    public void ComeFromAnotherPointerWhenThereIsOne()
    {
        Button button = AddButton(canvas, "button");
        var cursor = new Cursor { Position = button.Transform.WindowPoint };
        Input.Pointer = cursor;

        cursor.IsDown = true;
        game.RunFrame();
        cursor.IsDown = false;
        game.RunFrame();
        Assert.Equal(["button"], seen);
    }

    [Fact]
    public void GoOnAfterAListenerFailed()
    {
        game.ExpectsErrors = true;
        Button button = AddButton(canvas, "button");
        button.OnClick.Add(() => throw new InvalidOperationException("Sorry"));

        game.Click(button);
        game.Click(button);
        Assert.Equal(["button", "button"], seen);
        Assert.All(game.Errors, error => Assert.Contains("Sorry", error));
    }

    [Fact]
    public void OpenLinks()
    {
        Label label = canvas.Text("<link=\"terms\">Terms of use</link>", new TextStyle("None", 40f, Color.Black));
        label.OnLink.Add(seen.Add);
        game.Click(label);
        Assert.Equal(["terms"], seen);
    }

    private Button AddButton(Rect parent, string name)
    {
        Button button = parent.Button().Sized(200f, 100f);
        button.SceneObject.Name = name;
        button.OnClick.Add(() => seen.Add(name));
        return button;
    }

    private sealed class HeldCursor : IPointerSource
    {
        public Vector2 Position { get; init; }
        public bool IsDown { get; set; }
    }

    private sealed class Map : KeyTarget, IPressTarget, IWheelTarget
    {
        public List<string> Seen { get; } = [];

        public void Press(Vector2 windowPoint) => Focus();
        public void Release(Vector2 windowPoint) { }
        public void TurnWheel(Vector2 windowPoint, Vector2 notches) => Seen.Add($"wheel {notches.Y}");
        protected internal override void Type(char letter) => Seen.Add(letter.ToString());
        protected internal override void Press(Keys key) => Seen.Add(key.ToString());
        protected internal override void Paste(string copied) => Seen.Add(copied);
    }

    private sealed class Note : Component, ICover;

    private sealed class Lever : Component, IPressTarget
    {
        public List<string> Seen { get; set; } = [];

        public void Press(Vector2 windowPoint) => Seen.Add("press");
        public void Release(Vector2 windowPoint) => Seen.Add("release");
    }

    private sealed class Wheel : Component, IDragTarget
    {
        public Vector2 Turned { get; private set; }
        public bool IsDropped { get; private set; }

        public void Drag(Vector2 movement) => Turned += movement;
        public void Drop() => IsDropped = true;
    }

    private sealed class Cursor : IPointerSource
    {
        public Vector2 Position { get; set; }
        public bool IsDown { get; set; }
    }
}
