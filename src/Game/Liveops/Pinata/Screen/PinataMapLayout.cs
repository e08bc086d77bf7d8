/*
 * Lays out the map's band and, in a second layout, the items of its scrolling list. The band
 * passes its own height on, so that items fill it from top to bottom. The tooltips for a toy's
 * prize and for the grand prize are made beside the list, and are filled by PinataMap.
 */
namespace Kestrane.Ombrix;

/// <summary>A band below the bar: the number on its left, the grand prize on its right.</summary>
internal sealed class PinataMapLayout : CanvasLayout<PinataMap>
{
    private const float WIDTH = 760f, HEIGHT = 132f;
    private const float NUMBER_WIDTH = 112f, CHEST = 100f;

    protected override void Build(Rect root, PinataMap map)
    {
        root.Sized(WIDTH, HEIGHT);
        root.Image("chip").Fill();
        map.number = root.Area().Sized(NUMBER_WIDTH, HEIGHT).At(Spot.Left, 8f).Text("", Look.Number with { Size = 42f }).At(Spot.Middle);
        // The insets are 120 and 126, which leaves 514 of the 760 for the list, or almost five
        // items of 106.
        map.infiniteScroll = root.List(isHorizontal: true).Fill(new(Left: NUMBER_WIDTH + 8f, Right: CHEST + 26f));
        map.itemLayout = new PinataMapItemLayout(HEIGHT);
        map.scrollTime = 0.8f;
        map.content = root.Area().Sized(PinataMapItemLayout.PLATE, PinataMapItemLayout.PLATE).At(Spot.Middle).With<PrizeTooltip>();

        map.chest = root.Image("chestGold").Sized(CHEST, CHEST).At(Spot.Right, 14f).Gleams();
        Button open = map.chest.With<Button>();
        // Opened only by a press on the chest, which RenderGrandPrize hides when the prize is a
        // secret.
        map.grandPrize = root.Row(padding: new(32f, 20f, 32f, 32f)).Background("tooltip").At(Spot.BottomRight, -40f, -172f).PopsIn()
            .Hidden().With<Tooltip>();
        map.grandPrize.prizePanel = map.grandPrize.Prizes(130f);
        open.OnClick.Add(map.grandPrize.PopIn);
    }
}

internal sealed class PinataMapItemLayout(float height) : CanvasLayout<PinataMapItem>
{
    public const float PLATE = 96f;
    private const float WIDTH = 106f, TICK = 60f;

    protected override void Build(Rect root, PinataMapItem item)
    {
        root.Sized(WIDTH, height);
        item.plate = root.Plate(PLATE).At(Spot.Middle);
        // Holds what disappears when the toy is open. The tick, crown and button hang on the plate
        // instead, so an opened toy can still be pressed to see its prize.
        item.content = item.plate.Area().Fill();
        item.prize = item.content.PrizesInLines(PLATE * 0.62f, longest: 1, hasTooltips: false).At(Spot.Top, y: PLATE * 0.16f);
        item.prize.isForOne = true;
        item.prize.more = item.content.Text("", Look.Caption with { Color = Look.Gold, Size = 30f }).At(Spot.TopLeft, -2f, -4f).Hidden();
        item.tick = item.plate.Image("tick").Sized(TICK, TICK).At(Spot.Middle).PopsIn().Hidden();
        item.crown = item.plate.Image("crown").Sized(48f, 48f).At(Spot.TopRight, -6f, -14f);
        item.touch = item.plate.Area().Fill().With<Button>();
    }
}
