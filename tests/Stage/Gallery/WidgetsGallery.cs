using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The widgets around the board, with typical data.</summary>
[Asset("widgets", Label = "Gallery")]
internal sealed class WidgetsGallery : CanvasLayout<Animator>
{
    private static readonly Dictionary<string, long> balance = new() { ["CN"] = 1_254_300, ["GM"] = 120, ["XP"] = 48, ["SH"] = 2 };

    protected override void Build(Rect screen, Animator view)
    {
        screen.Fill().Background("sky");

        TopPanel top = screen.Add(new TopPanelLayout()).At(Spot.TopLeft, 32f, 32f);
        screen.RoundButton(Look.Menu, 100f).At(Spot.TopRight, 24f, 28f);

        Rect left = screen.Column(gap: 28f).At(Spot.TopLeft, 8f, 176f);
        Rect right = screen.Column(gap: 28f).At(Spot.TopRight, 8f, 176f);
        (Rect Side, string Picture, string Plate, Dictionary<string, object?> Data)[] stickers =
        [
            (left, "trophy", "stickerBlue", new() { ["show_timer"] = true, ["seconds_remaining"] = 7_500, ["isLocked"] = false }),
            (left, "rocket", "stickerOrange", new() { ["show_timer"] = true, ["seconds_remaining"] = 200_000, ["isComplete"] = true }),
            (left, "cake", "stickerPop", new() { ["show_counter"] = true, ["counterAmount"] = 35L }),
            (right, "gift", "stickerGreen", new() { ["show_timer"] = true, ["seconds_remaining"] = 754, ["isLocked"] = false }),
            (right, "crown", "stickerPurple",
                new() { ["show_timer"] = true, ["seconds_remaining"] = 90_000, ["isLocked"] = true, ["startingLevelAvailable"] = 12 }),
        ];
        List<Sticker> shown = [];
        foreach ((Rect side, string picture, string plate, Dictionary<string, object?> data) in stickers)
        {
            Sticker sticker = side.Add(new StickerLayout(picture, plate));
            data["id"] = picture;
            shown.Add(sticker);
        }

        Rect panel = screen.Panel(760f).At(Spot.Middle);
        panel.Ribbon("Widgets");
        fillAnimation green = panel.Bar(), gold = panel.Bar("barGold"), blue = panel.Bar("barBlue");
        Rect counters = panel.Row(gap: 40f);
        Counter steps = counters.Add(new CounterLayout("step")), cards = counters.Add(new CounterLayout("collection"));
        steps.template = cards.template = "{0}/{1}";

        Button collect = panel.SmallButton("Collect", Look.Orange);
        Rect row = screen.Area().Dock(Side.Bottom, MenuTabsLayout.HEIGHT).Background("tabBar").Row().Fill(new(Top: 16f));
        MenuTab[] tabs = [.. from name in (string[])["store", "collection", "bridge", "island", "characters"]
                             select row.Add(new MenuTabLayout(name, name, name)).Grow()];

        UiMove coins = screen.Add(new UiMoveLayout("coin"));
        (coins.origin, coins.destination, coins.amountVfxDup) = (collect.Transform, top.coins.Target, 10);
        coins.OneFinish = () => top.coins.IncreaseValue(100_000, 50_000);
        collect.OnClick.Add(coins.MoveTo);

        Tooltip tooltip = shown[2].Add(new TooltipLayout(new SamplePrizes())).At(Spot.Top, y: -10f).Hidden();

        AnimatorState state = view.State("Shown", 1f).At(0.5f, collect.Click);
        state.At(0f, () =>
        {
            top.Init(balance);
            for (int i = 0; i < shown.Count; i++)
                shown[i].Render(stickers[i].Data);
            shown[0].ToggleBadge(show: true, 3);
            shown[3].ToggleBadge(show: true, 12);

            green.Set(80, 100);
            gold.Set(30, 100);
            blue.Set(3, 100);
            steps.SetValue(37, 50);
            cards.SetValue(9, 9);

            tooltip.Show();
            tooltip.Render(new() { ["prizes"] = new Dictionary<string, object?> { ["gem"] = 25 } }).Forget("Showing a tooltip");

            tabs[0].ShowBadge(1);
            tabs[1].ShowNewBadge();
            tabs[2].Select(dummyClick: true);
            tabs[3].ShowSpecialBadge();
            DateTime now = view.Clock.Provider.GetLocalNow().DateTime;
            tabs[1].StartTimerOnTabButton(now.AddDays(23.2), null);
            tabs[1].StartTimerOnTabButton(MenuTabConstants.CHASE_TIMER, now.AddDays(2.2), null);
            tabs[3].StartTimerOnTabButton(now.AddHours(3), null);
            tabs[3].StartTimerOnTabButton(MenuTabConstants.BOOM_TIMER, now.AddMinutes(20), null);
            tabs[4].Lock(isLocked: true);
        });
    }
}
