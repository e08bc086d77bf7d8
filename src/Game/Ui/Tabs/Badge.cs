using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The number bubble on tabs, buttons and offers. It follows <see cref="IsShown"/> from frame to frame.</summary>
public sealed class Badge : Component
{
    /// <summary>All that is seen of it.</summary>
    [SceneData] internal Rect bubble = null!;
    [SceneData] internal Label text = null!;

    /// <summary>It can't grow: the longer the number, the smaller its letters.</summary>
    [SceneData] internal bool isRound;

    private bool wasShown;

    public bool IsShown { get; set; }

    public override void Created()
    {
        base.Created();
        bubble.Hide();
    }

    /// <summary>There is room for three signs, and for a fourth that is small.</summary>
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
