namespace Kestrane.Ombrix;

/// <summary>The balances along the upper edge. What else stands there comes to their right.</summary>
internal sealed class TopPanelLayout : CanvasLayout<TopPanel>
{
    protected override void Build(Rect root, TopPanel panel)
    {
        Rect row = root.Row(gap: 24f);
        panel.coins = row.Add(new CounterLayout("coin", 236f));
        panel.gems = row.Add(new CounterLayout("gem", 188f));
        panel.stars = row.Add(new CounterLayout("star", 172f));
        panel.shields = row.Add(new ShieldsLayout());
    }
}
