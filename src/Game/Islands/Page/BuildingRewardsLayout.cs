namespace Kestrane.Ombrix;

/// <summary>What a building gives, in a row.</summary>
internal sealed class BuildingRewardsLayout : CanvasLayout<PrizePanel>
{
    private const float PICTURE_SIZE = 60f;

    private static readonly string[] currencies = ["XP", "ST", "CN", "GM"];

    protected override void Build(Rect root, PrizePanel panel)
    {
        Rect row = root.Row(gap: 18f);
        foreach (string code in currencies)
        {
            Rect prize = row.Row(gap: 4f).Hidden();
            prize.Image(code).Sized(PICTURE_SIZE, PICTURE_SIZE);
            PrizeTextHolder item = prize.With<PrizeTextHolder>();
            item.textHolder = prize.With<TextHolder>();
            item.textHolder.textEl = prize.Text("", Look.Strong);
            item.textHolder.template = "+{0}";
            panel.items.Add(new PrizePanelItemHolder { id = code, prizeItem = item });
        }
    }
}
