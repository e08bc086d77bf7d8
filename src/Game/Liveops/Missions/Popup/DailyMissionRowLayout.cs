/*
 * Creates the objects of one mission row, puts them into the fields of DailyMissionRow and answers
 * the row's events with changes of look. DailyMissionRow.Render raises ShowMission or
 * ShowGoldMission, which brings a used row back to its unclaimed state. ClaimAvailable then swaps
 * progress and prizes for the button. A press stamps the row through OnClaim, and OnClaimLast or
 * HideMission folds it up.
 */
namespace Kestrane.Ombrix;

/// <summary>The row of a daily mission. When the mission is claimed, the row is stamped and folds up.</summary>
internal sealed class DailyMissionRowLayout : CanvasLayout<DailyMissionRow>
{
    public const float WIDTH = 904f, HEIGHT = 164f;
    private const float BAR_WIDTH = 400f, PICTURE_SIZE = 118f, PRIZE_SIZE = 92f, END_WIDTH = 236f;
    private const float STAMP_SIZE = 150f, STAMP_HEIGHT = 3f, STAMP_SECONDS = 0.16f, FOLD_SECONDS = 0.2f;
    private const float CLAIMABLE_SIZE = 54f;
    private const int OVER_OTHERS = 1;
    private static readonly Color golden = new(255, 226, 130);

    protected override void Build(Rect root, DailyMissionRow row)
    {
        root.Sized(WIDTH, HEIGHT);
        Image plate = root.Image("row").Fill();
        CanvasGroup content = root.With<CanvasGroup>();
        Rect line = root.Row(gap: 24f, padding: new(24f, 6f, 20f, 14f)).Fill();
        Image picture = line.Image("target").Sized(PICTURE_SIZE, PICTURE_SIZE).PictureId("mission_collectable_sprite");
        picture.KeepsAspect = true;

        Rect words = line.Area().Grow();
        row.missionDescription = words.Text("", Look.Strong with { Align = Spot.Left }).Dock(Side.Top, 62f, new(0f, 8f));
        Rect progress = words.Area().Fill();
        row.gaeBar = AddBar(progress);
        // Lies beside the progress area and not in it, because ShowClaim hides that area just when
        // these prizes have to be seen.
        row.claimablePrizes = words.PrizesWithin(CLAIMABLE_SIZE, BAR_WIDTH).At(Spot.BottomLeft, y: -18f).Hidden();

        Rect end = line.Area().Sized(END_WIDTH, 130f);
        row.prizePanel = end.PrizesWithin(PRIZE_SIZE, END_WIDTH).At(Spot.Middle);
        row.claimButton = end.SmallButton("Claim", Look.Green, width: END_WIDTH).At(Spot.Middle).Breathes().Hidden();

        Image stamp = root.Image("tick").Sized(STAMP_SIZE, STAMP_SIZE).At(Spot.Right, 60f).Hidden();
        row.ShowMission.Add(() => Reset(Color.White));
        row.ShowGoldMission.Add(() => Reset(golden));
        row.ClaimAvailable.Add(() => ShowClaim(isAvailable: true));
        // A mission that is claimed already when the row is enabled disappears at once, without
        // stamp or fold.
        row.ClaimedMission.Add(row.Hide);
        row.OnClaim.Add(Stamp);
        row.OnClaimLast.Add(Fold);
        row.HideMission.Add(Fold);

        void Reset(Color color)
        {
            ShowClaim(isAvailable: false);
            // Must follow ShowClaim, which turns the plate white and would wipe out the golden
            // color.
            plate.Color = color;
            (content.Alpha, root.Order) = (1f, 0);
            root.Sized(WIDTH, HEIGHT);
            stamp.Hide();
        }

        void ShowClaim(bool isAvailable)
        {
            (plate.Picture, plate.Color) = (root.Host.Assets.GetPicture(isAvailable ? "cardGold" : "row"), Color.White);
            foreach (Component part in (Component[])[row.claimButton, row.claimablePrizes])
                part.SceneObject.SetActive(isAvailable);
            foreach (Component part in (Component[])[progress, row.prizePanel])
                part.SceneObject.SetActive(!isAvailable);
        }

        void Stamp()
        {
            row.claimButton.Hide();
            // Lifts the row above its neighbours, as the stamp starts at three times its size, 450
            // wide, and reaches beyond the row's height of 164. Reset puts the order back to 0.
            root.Order = OVER_OTHERS;
            stamp.Show();
            stamp.Animate(STAMP_SECONDS, t =>
            {
                stamp.SetScale(float.Lerp(STAMP_HEIGHT, 1f, t));
                if (t >= 1f)
                    stamp.SmallJoy();
            }, Curve.InQuad);
        }

        void Fold()
        {
            // A row that is hidden already, for example by an earlier fold, has nothing left to
            // fold.
            if (!root.SceneObject.IsActiveInScene)
                return;

            content.FadeTo(0f, FOLD_SECONDS / 2f);
            root.Animate(FOLD_SECONDS, t =>
            {
                // The height shrinks from 164 to 0.01, so it doesn't reach zero; at t = 0.5 it is
                // 82.01. Reset restores the full size before the row is used again.
                root.Sized(WIDTH, HEIGHT * (1f - t) + 0.01f);
                if (t >= 1f)
                    root.Hide();
            });
        }
    }

    private static GaeBar AddBar(Rect words)
    {
        Rect place = words.Area().Sized(BAR_WIDTH, 54f).At(Spot.BottomLeft, y: 14f);
        GaeBar bar = place.With<GaeBar>();
        bar.fillAnimation = place.Bar("barDaily", BAR_WIDTH, 54f, start: 44f).At(Spot.Left);
        Label count = place.Text("", Look.Number with { Size = 36f }).At(Spot.Middle, y: 1f);
        bar.amountCounter = count.With<Counter>();
        (bar.amountCounter.text, bar.amountCounter.template) = (count, "{0}/{1}");
        // The bar has no value of its own here: it fills as the counter's value changes, so number
        // and filling stay together.
        bar.amountCounter.OnValueChange.Add(bar.FillBy);
        return bar;
    }
}
