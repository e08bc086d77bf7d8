namespace Kestrane.Ombrix;

/// <summary>Prizes side by side, whichever there are.</summary>
internal static class PrizePanels
{
    private static readonly string[] kinds = ["CN", "ST", "GM", "XP", "SH", "Gift"];

    /// <param name="size">Of a prize's picture.</param>
    public static PrizePanel Prizes(this Component parent, float size = 140f)
    {
        PrizePanel panel = parent.Row(gap: size * 0.25f).With<PrizePanel>();
        panel.items = [.. kinds.Select(kind => new PrizePanelItemHolder { id = kind, template = new PrizeCardLayout(kind, size) })];
        return panel;
    }
}
