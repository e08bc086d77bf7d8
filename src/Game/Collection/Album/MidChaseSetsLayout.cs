/*
 * Builds the chase's banners with their badges, lock, hand and explanation, and subscribes to the
 * events of MidChaseSetsHolder. The mode events go through SetMode, which sets the whole look,
 * while Activating, Unlocking and Completing only add motion. The holder raises a mode after them,
 * which settles the final state.
 */
namespace Kestrane.Ombrix;

/// <summary>A banner for each set of the chase, with the time left at the upper edge.</summary>
internal sealed class MidChaseSetsLayout : CanvasLayout<MidChaseSetsHolder>
{
    private const string FILL = "Fill this set while it is here: the album's grand prize grows!";

    protected override void Build(Rect root, MidChaseSetsHolder holder)
    {
        Rect column = root.Column(gap: 14f);
        (holder.gridTransform, holder.setTemplate) = (column, new ChaseSetLayout());
        // The group is on the column alone, so a lowered alpha dims the sets but not the time, the
        // lock or the explanation.
        CanvasGroup light = column.With<CanvasGroup>();

        Rect full = root.Row(gap: 8f, padding: new(16f, 4f, 20f, 8f)).Background("timeChip").PictureId("chase_plate")
            .At(Spot.TopRight, 210f, -24f).PopsIn().Hidden();
        full.Image("tick").Sized(44f, 44f);
        full.Text("All found!", Look.Caption);
        // At the same place as the "All found!" badge. SetMode shows one of the two.
        Rect time = root.Chip().PictureId("chase_plate").At(Spot.TopRight, 210f, -24f);
        holder.timerText = time.Text("", Look.Caption);
        holder.timer = time.Area().With<Timer>();
        (holder.timer.supportWholeHors, holder.timer.isBrief) = (true, true);
        holder.infoButton = root.RoundButton(Look.Info, 84f).At(Spot.BottomLeft, -10f, -12f);
        Image hand = holder.infoButton.TappingHand().At(Spot.Middle, 40f, -40f).Hidden();
        holder.PointingHandActivating.Add(hand.Show);
        holder.PointingHandDeactivating.Add(hand.Hide);

        Rect locked = root.Row(gap: 12f, padding: new(28f, 8f, 36f, 14f)).Background("chip").At(Spot.Middle).PopsIn().Hidden();
        locked.Image("lock").Sized(72f, 72f);
        holder.lockedText = locked.Text("", Look.Number);

        // Below the sets, because there may be a joker's button above them.
        Rect info = root.Row(padding: new(36f, 20f, 36f, 34f)).Background("tooltip").At(Spot.Bottom, y: -150f).PopsIn().Hidden();
        info.Order = 1;
        Label words = info.Text("", Look.Strong).Sized(700f);
        holder.OnInfoShow.Add(info.PopIn);
        holder.OnInfoHide.Add(info.Hide);

        // Hides a chase that isn't visible, which RenderSets has just shown.
        holder.DisabledMode.Add(root.Hide);
        // Shared by the handlers below. The progress events write it and ActiveMode reads it, so
        // the holder has to raise them in that order.
        bool isFull = false;
        holder.OnNoProgress.Add(() => isFull = false);
        holder.OnHasProgress.Add(() => isFull = false);
        holder.OnUnclaimedProgress.Add(() => isFull = true);
        holder.LockedMode.Add(() => SetMode(FILL, isLocked: true, alpha: 0.6f));
        holder.PassiveMode.Add(() => SetMode("No more of these cards can be found. Those that you have stay.", alpha: 0.8f));
        // With all cards found but the prize not raised yet, the badge replaces the time although
        // the mode is still the active one.
        holder.ActiveMode.Add(() => SetMode(isFull ? "You have found them all! The next grand prize grows." : FILL, isDone: isFull));
        holder.CompleteMode.Add(() => SetMode("You have found them all! The album's grand prize has grown.", isDone: true));
        holder.Activating.Add(() => Arrive());
        holder.Unlocking.Add(() =>
        {
            // The lock leaves with a motion here. The ActiveMode that follows switches it off for
            // good.
            locked.PopOut();
            Arrive();
        });
        holder.Completing.Add(() =>
        {
            column.Beat();
            column.Burst(Bursts.Confetti, 1.4f);
        });

        // Sets every part on each call, so modes can follow each other in any order. The defaults
        // are the look of an active chase that isn't full.
        void SetMode(string explanation, bool isLocked = false, bool isDone = false, float alpha = 1f)
        {
            words.Text = explanation;
            locked.SceneObject.SetActive(isLocked);
            full.SceneObject.SetActive(isDone);
            time.SceneObject.SetActive(!isDone);
            light.Alpha = alpha;
        }

        void Arrive()
        {
            light.Alpha = 1f;
            // Grows from 0.4 to 1.08 of the size in the first 0.35 seconds, then settles at 1 by
            // 0.5 seconds.
            column.Animate(0.5f, column.SetScale, new Curve((0f, 0.4f), (0.7f, 1.08f), (1f, 1f)));
            column.Burst(Bursts.Confetti);
        }
    }
}
