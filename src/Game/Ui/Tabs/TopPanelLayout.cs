namespace Kestrane.Ombrix;

/// <summary>The balances along the upper edge. What else stands there comes to their right.</summary>
internal sealed class TopPanelLayout : CanvasLayout<TopPanel>
{
    /// <summary>Six digits of coins and four of the others stand beside each other at this size, and keep it while they count.</summary>
    private const float TEXT_SIZE = 35f;

    protected override void Build(Rect root, TopPanel panel)
    {
        Rect row = root.Row(gap: 20f);
        panel.coins = row.Add(new CounterLayout("coin", 244f, TEXT_SIZE));
        panel.gems = row.Add(new CounterLayout("gem", 203f, TEXT_SIZE));
        panel.stars = row.Add(new CounterLayout("star", 203f, TEXT_SIZE));
        MenuTab stars = panel.stars.With<MenuTab>();
        stars.id = TopPanel.STARS_TAB_NAME;
        stars.clickButton = panel.stars.With<Button>();
        panel.tabs.Add(stars);
        panel.shields = row.Add(new ShieldsLayout());
    }
}
