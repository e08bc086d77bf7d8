/*
 * Builds one crate of an offer: its pictures, prize panel, price area, points chip and padlock.
 * Build hands the parts that carry data or clicks to the StoreTaskInOfferItem and the parts that
 * get animated to a Crate component on the same root, then subscribes the Crate's methods to the
 * item's events. From then on the item raises an event and the Crate reacts, so neither needs to
 * be called from here again. AddTask puts a task's progress bar into the same price area as the
 * buttons.
 */
namespace Kestrane.Ombrix;

internal sealed class CrateLayout : CanvasLayout<StoreTaskInOfferItem>
{
    /// <summary>The picture of the points that a crate may bring.</summary>
    public const string POINTS = "clover";
    /// <summary>
    /// NOT_YET is an opacity from 0 to 1, for the task panel while its progress is locked.
    /// </summary>
    private const float WIDTH = 316f, HEIGHT = 460f, NOT_YET = 0.55f;

    protected override void Build(Rect root, StoreTaskInOfferItem item)
    {
        root.Sized(WIDTH, HEIGHT).Pivot = new Vector2(0.5f, 1f);
        Crate crate = root.With<Crate>();
        crate.light = root.Image("glow").Fill(new(-110f, -20f, -110f, -110f));
        crate.light.Color = new Color(255, 226, 140);
        root.Image("crate").Fill().PictureId("crate");
        crate.gold = root.Image("crateGold").Fill().PictureId("big_prize").Hidden();
        // Goods of size 200 measure 240 by 230 (200 * 1.2 and 200 * 1.15), so one prize takes up
        // exactly the panel's height of 230. Change the two numbers together.
        item.prizePanel = root.Fitted().Sized(WIDTH - 20f, 230f).At(Spot.Top, y: 128f).Stock(kind => new CrateGoodsLayout(kind, 200f));
        crate.shadow = root.Image("crate").Fill().Unknown();

        crate.prices = root.Area().Sized(276f, 112f).At(Spot.Bottom, y: -40f);
        // The price button, the plain button and the task panel share this one area and would
        // overlap if shown together.
        item.priceButton = crate.prices.PriceButton(Currencies.GEMS, 0);
        item.priceButton.button.At(Spot.Middle);
        item.plainButton = crate.prices.SmallButton("Free", Look.Orange, 276f).At(Spot.Middle);
        // Both names refer to one button, so hiding or disabling it through one also affects the
        // other.
        item.clickButton = item.plainButton;
        AddTask(crate.prices, item);

        Rect points = root.Chip().At(Spot.TopLeft, -6f, 84f).Hidden();
        points.Image(POINTS).Sized(52f, 52f);
        (item.gaeIconPanel, item.amountGivenText) = (points, points.Text("", Look.Number with { Size = 40f }));
        crate.tick = root.Image("tick").Sized(130f, 130f).At(Spot.Bottom, y: -50f).PopsIn().Hidden();
        crate.key = root.Image("key").Sized(130f, 130f).At(Spot.Bottom, y: -50f).PopsIn().Hidden();
        crate.padlock = root.Image("lock").Sized(116f, 116f).At(Spot.TopRight, -14f, 66f);
        // Read only after At has placed the padlock, as this is the position that the Crate
        // remembers for it.
        crate.padlockPlace = crate.padlock.Rect.AnchoredPosition;

        // A locked crate's button is covered.
        crate.cover = root.Image("white").Fill().Hidden();
        crate.cover.Color = Color.Transparent;
        item.lockButton = crate.cover.With<Button>();
        item.OnLockedClick.Add(crate.padlock.Beat);

        (item.unlockingDuration, item.closingTime) = (Crate.UNLOCK_SECONDS, Crate.PULL_SECONDS);
        item.OnLock.Add(() => crate.Lock(isLocked: true));
        item.OnUnlock.Add(() => crate.Lock(isLocked: false));
        item.OnBlockByChoiceGroupRival.Add(() => crate.Lock(isLocked: true));
        // Locks like the handler above, but then also lets the padlock pop in.
        item.OnBlockingByChoiceGroupRival.Add(() =>
        {
            crate.Lock(isLocked: true);
            crate.padlock.PopIn();
        });
        item.OnUnlocking.Add(crate.Unlock);
        item.OnUpdateLocation.Add(crate.MoveTo);
        item.OnEnter.Add(crate.Come);
        item.OnClose.Add(crate.Leave);
        item.OnTypeChanged.Add(crate.Dress);
        item.OnBlocker.Add(crate.ShowKey);
        // Whichever of these three purchase events the item raises, the crate is emptied.
        item.OnPurchase.Add(crate.Empty);
        item.OnPurchaseLast.Add(crate.Empty);
        item.OnPurchaseLastState.Add(crate.Empty);
        item.OnInsufficientFunds.Add(_ => crate.prices.Beat());
        item.OnTaskBecomesClaimable.Add(crate.prices.Beat);
    }

    private static void AddTask(Rect prices, StoreTaskInOfferItem item)
    {
        Rect task = prices.Area().Fill().Hidden();
        item.taskPanel = task;
        item.progressBar = task.Bar("barGold", 276f, 76f).At(Spot.Bottom, y: 4f);
        item.progressText = item.progressBar.Area().Fill().Text("", Look.Number with { Size = 40f }).At(Spot.Middle);
        Rect words = task.Chip().At(Spot.Top, y: -34f);
        item.descriptionText = words.Text("", Look.Caption);

        // Faded while the player's actions don't count yet.
        CanvasGroup group = task.With<CanvasGroup>();
        // The group's alpha fades the bar, its text and the description together. The unlocked
        // handler below sets it back to 1.
        item.OnTaskProgressLocked.Add(() => group.Alpha = NOT_YET);
        Image done = item.progressBar.Image("tick").Sized(84f, 84f).At(Spot.Middle).PopsIn().Hidden();
        Image aim = item.progressBar.Image("white").Sized(104f, 104f).At(Spot.Left, -46f).PictureId("mission_collectable_sprite");
        (aim.Picture, aim.KeepsAspect) = (null, true);
        item.OnTaskProgressUnlocked.Add(() =>
        {
            group.Alpha = 1f;
            done.Hide();
            item.progressText.Show();
        });
        // The tick and the progress text both sit in the middle of the bar, so one has to go
        // before the other comes. The unlocked handler swaps them back.
        item.OnTaskProgressCompleted.Add(() =>
        {
            item.progressText.Hide();
            done.PopIn();
        });
    }
}
