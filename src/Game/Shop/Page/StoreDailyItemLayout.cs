namespace Kestrane.Ombrix;

/// <summary>Shows how many are left today, and then a timer until the next day.</summary>
internal sealed class StoreDailyItemLayout : StoreItemLayout<StoreDailyItem>
{
    protected override void Build(Rect root, StoreDailyItem item)
    {
        base.Build(root, item);
        item.timer = root.Countdown().At(Spot.Bottom, y: 36f);
        item.timer.localTemplate = "again in {0}";
        item.timer.Hide();
        item.text = root.Text("Taken for today", Look.Caption).At(Spot.Bottom, y: 102f).Hidden();
        item.titleText = root.Text("", Look.Caption).At(Spot.Top, y: 6f);
        item.availability = root.Text("", Look.Number).At(Spot.TopRight, 28f, 14f);
        StandAbovePrizes(item, item.availability);
        item.notification = root.Image("invite").Sized(96f, 96f).At(Spot.TopLeft, 12f, 10f).PopsIn().Hidden();
    }
}
