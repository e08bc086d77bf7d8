namespace Kestrane.Ombrix;

/// <summary>The balances along the upper edge. Other elements are placed to their right.</summary>
internal sealed class TopPanelLayout : CanvasLayout<TopPanel>
{
    /// <summary>Fits six digits of coins beside four of each other currency, so that the size stays the same while they count.</summary>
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
