using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The number bubble on tabs, buttons and offers. It follows <see cref="IsShown"/> from frame to frame.</summary>
public sealed class Badge : Component
{
    /// <summary>All that is seen of it.</summary>
    [SceneData] internal Rect bubble = null!;
    [SceneData] internal Label text = null!;

    private bool wasShown;

    public bool IsShown { get; set; }

    public override void Created()
    {
        base.Created();
        bubble.Hide();
    }

    /// <summary>There is room for three signs.</summary>
    public void Show(int amount) => Show(amount < 1000 ? amount : amount / 1000, amount < 1000 ? "{0}" : "{0}K");

    public void Show(int amount, string format)
    {
        text.Text = string.Format(CultureInfo.InvariantCulture, format, amount);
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
