namespace Kestrane.Ombrix;

/// <summary>A card pack in the store. An info button shows what it may contain.</summary>
internal sealed class PackGoodsLayout : StoreItemLayout<StoreItem>
{
    protected override void Build(Rect root, StoreItem item)
    {
        base.Build(root, item);
        item.infoButton = root.RoundButton(Look.Info, 84f).At(Spot.TopRight, 18f, 18f);
        item.infoPopupName = PackInfoLayout.ID;
    }
}
