using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The bubble with a number on tabs, buttons and offers. It follows <see cref="IsShown"/> in the next frame.</summary>
public sealed class Badge : Component
{
    [SceneData] internal Rect bubble = null!;
    [SceneData] internal Label text = null!;

    /// <summary>The badge has a fixed size, so longer numbers are written smaller.</summary>
    [SceneData] internal bool isRound;

    private bool wasShown;

    public bool IsShown { get; set; }

    public override void Created()
    {
        base.Created();
        bubble.Hide();
    }

    /// <summary>Shows an amount. From 1000 on it is written in thousands, as there is room for only three digits.</summary>
    public void Show(int amount) => Show(amount < 1000 ? amount : amount / 1000, amount < 1000 ? "{0}" : "{0}K");

    public void Show(int amount, string format)
    {
        text.Text = string.Format(CultureInfo.InvariantCulture, format, amount);
        if (isRound)
            text.Style = Look.Count with { Size = text.Text.Length switch { <= 2 => 36f, 3 => 26f, _ => 20f } };
        IsShown = true;
    }

    public void Hide() => IsShown = false;

    public override void Update(float deltaTime)
    {
        if (IsShown == wasShown)
            return;

        wasShown = IsShown;
        if (IsShown)
            bubble.PopIn();
        else
            bubble.PopOut();
    }
}
