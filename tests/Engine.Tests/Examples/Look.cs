namespace Kestrane.Engine.Tests.Examples;

/// <summary>The common style of all screens: text, buttons and motions by name.</summary>
internal static class Look
{
    private static readonly Color ink = new(18, 52, 92);
    private static readonly Color brown = new(107, 63, 29);

    public static readonly TextStyle Heading = new("LilitaOne", 64f, Color.White) { Outline = brown, OutlineWidth = 5f };
    public static readonly TextStyle Number = new("LilitaOne", 48f, Color.White) { Outline = ink, OutlineWidth = 4f };
    public static readonly TextStyle Body = new("Fredoka", 36f, brown);

    public static readonly ButtonStyle Orange = new("buttonOrange", Number) { DisabledPicture = "buttonGrey", Sound = "tap" };
    public static readonly ButtonStyle Green = new("buttonGreen", Number) { DisabledPicture = "buttonGrey", Sound = "tap" };
    public static readonly ButtonStyle Cross = new("buttonCross", Number) { Sound = "tapBack" };

    /// <summary>The cream board behind text and choices.</summary>
    public static Rect Panel(this Component parent, float width)
    {
        Rect panel = parent.Column(gap: 24f, padding: new(56f, 104f, 56f, 56f)).Sized(width).Background("panel");
        panel.PopsIn();
        return panel;
    }

    public static void Ribbon(this Rect panel, string title) =>
        panel.Image("ribbon").At(Spot.Top, y: -56f).Text(title, Heading);

    public static void SetScale(this Component what, float scale) => what.Transform.LocalScale = new Vector3(scale);

    /// <summary>Lets the view grow in with a slight overshoot each time it is shown.</summary>
    public static void PopsIn(this Component what) =>
        what.With<Animator>().State("In", 0.25f).Track(what.SetScale, Curve.OutBack);

    /// <summary>Plays a short pulse when something has arrived.</summary>
    public static void Beat(this Component what) =>
        what.Animate(0.2f, t => what.SetScale(1f + 0.15f * MathF.Sin(t * MathF.PI)));
}

/// <summary>The panel, the shade behind it and the close button of every popup.</summary>
internal abstract class PopupLayout<TPopup> : CanvasLayout<TPopup> where TPopup : PopUp, new()
{
    protected override Rect Frame(Rect root, TPopup popup)
    {
        root.Fill().Background("shade");

        Rect panel = root.Panel(width: 920f);
        popup.close = panel.Button("", Look.Cross).At(Spot.TopRight, -16f, -16f);
        popup.OnClose.Add(() => popup.Deactivate(0f));
        return panel;
    }
}

/// <summary>A picture and the number that belongs to it.</summary>
internal sealed class CounterLayout(string picture) : CanvasLayout<Counter>
{
    protected override void Build(Rect root, Counter counter)
    {
        Rect chip = root.Row(gap: 8f, padding: 12f).Background("chip");
        chip.Image(picture).Sized(64f, 64f);
        counter.text = chip.Text("0", Look.Number);
        counter.OnBeat.Add(chip.Beat);
    }
}

public class PopUp : Component
{
    [SceneData] internal Button? close;
    public readonly SceneEvent<string> OnClose = new();

    public event Action? OnDeactivate;

    public override void Created() => close?.OnClick.Add(Close);

    public void Close() => OnClose.Raise(SceneObject.Name);
    public void Deactivate(float seconds) => DeactivateAfter(seconds).Forget("Closing a popup");

    private async Task DeactivateAfter(float seconds)
    {
        await Clock.Delay(seconds);
        OnDeactivate?.Invoke();
    }
}

public sealed class Counter : Component
{
    [SceneData] internal Label text = null!;
    public readonly SceneEvent OnBeat = new();
}
