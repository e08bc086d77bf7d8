using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The prizes of a milestone, each with a picture and an amount.</summary>
internal sealed class SamplePrizes : CanvasLayout<PrizePanel>
{
    public static readonly IReadOnlyList<string> Kinds = ["coin", "gem", "step", "gift", "star"];

    protected override void Build(Rect root, PrizePanel panel)
    {
        root.Sized(120f, 120f);
        foreach (string kind in Kinds)
            panel.items.Add(new PrizePanelItemHolder { id = kind, template = new ItemLayout(kind) });
    }

    internal sealed class Item : PrizePanelItem
    {
        [SceneData] internal Label amount = null!;

        public override Task Render(object? value)
        {
            amount.Text = $"{value}";
            return Task.CompletedTask;
        }
    }

    private sealed class ItemLayout(string picture) : CanvasLayout<Item>
    {
        protected override void Build(Rect root, Item item)
        {
            root.Fill().Image(picture).Sized(88f, 88f).At(Spot.Middle, y: 12f);
            item.amount = root.Text("", Look.Caption).At(Spot.Middle, y: -32f);
        }
    }
}
