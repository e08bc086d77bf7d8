namespace Kestrane.Ombrix;

/// <summary>Grey with a tick when it is taken, and with the time until the next one.</summary>
internal sealed class StoreDailyItemLayout : StoreItemLayout<StoreDailyItem>
{
    protected override void Build(Rect root, StoreDailyItem item)
    {
        base.Build(root, item);
        Image taken = root.Image("cardGrey").Fill().Hidden();
        taken.Rect.SiblingIndex = 0;
        Image tick = item.goods!.Image("tick").Sized(76f, 76f).At(Spot.BottomRight, -8f, 0f).Hidden();

        item.timer = root.Countdown().At(Spot.Bottom, y: 52f);
        item.timer.localTemplate = "again in {0}";
        item.timer.Hide();
        item.OnToggle.Add(isActive =>
        {
            taken.SceneObject.SetActive(!isActive);
            tick.SceneObject.SetActive(!isActive);
        });
    }
}
