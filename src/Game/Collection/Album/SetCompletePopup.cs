/*
 * Plays the celebration of a full set and then offers its prizes. Render fills the cards, the tile
 * and the prizes, whereas Enabled starts Play each time the popup is shown. Play goes through the
 * cards, swings them to the middle and ends in ShowPrize. A press on the invisible button
 * completes hurried, which cuts the remaining waits short. The counter showings tells a running
 * Play whether its showing is still the current one.
 */
namespace Kestrane.Ombrix;

/// <summary>Celebrates a full set: its cards fly together into one, which bursts into the prizes.</summary>
public sealed class SetCompletePopup : PopUp
{
    private const float BEAT_GAP = 0.06f, LOOK_SECONDS = 0.4f, SWING_SECONDS = 0.45f, SMALLEST = 0.3f;
    private const float SWING_DEGREES = 160f;

    /// <summary>The light grows while the cards fly together, and stays until the popup closes.</summary>
    private const float FIRST_LIGHT = 0.75f, LIGHT_SECONDS = 0.5f;

    [SceneData] internal Button claimButton = null!;
    [SceneData] internal PrizePanel prizePanel = null!;
    [SceneData] internal SetOfCollection setOfCollection = null!;

    [SceneData] internal CardTable table = null!;
    [SceneData] internal ILayout<CardItem> cardLayout = null!;
    [SceneData] internal Rect light = null!;

    /// <summary>An invisible button over everything, with which the player skips the animation.</summary>
    [SceneData] internal Button hurry = null!;

    public readonly SceneEvent OnClickClaim = new();

    /// <summary>One card for each place on the table.</summary>
    private readonly List<CardItem> all = [];

    /// <summary>
    /// The part of all that the current set uses. The rest stays hidden for a larger set.
    /// </summary>
    private IReadOnlyList<CardItem> cards = [];
    private TaskCompletionSource hurried = new();
    private int showings;

    public override void Created()
    {
        base.Created();
        claimButton.OnClick.Add(OnClickClaim.Raise);
        hurry.OnClick.Add(() => hurried.TrySetResult());
    }

    public override void Enabled()
    {
        base.Enabled();
        // A completed source can't be reset, so each showing needs a new one before Play first
        // waits for it.
        hurried = new TaskCompletionSource();
        Play(++showings).Forget("Celebrating a set");
    }

    public override void Disabled()
    {
        base.Disabled();
        // Raised before hurried is completed, because Play may go on at once in that call. With a
        // new number it ends without showing the prize.
        showings++;
        hurried.TrySetResult();
    }

    /// <summary>The back key doesn't close this popup, because the player has to take the prize.</summary>
    public override void OnNavigation()
    {
    }

    /// <summary>Completes when all pictures are loaded.</summary>
    /// <param name="setData">The set's record, including "prizes".</param>
    public async Task Render(IReadOnlyDictionary<string, object?> setData)
    {
        await SetPrizes(setData);
        var records = setData.Records("cards");
        // Places are added when a set needs more than before and are never removed, so later sets
        // reuse them.
        while (all.Count < records.Count)
            all.Add(table.AddPlace().Add(cardLayout).At(Spot.Middle));
        table.Spread(records.Count);
        cards = all[..records.Count];
        all.ShowFirst(records.Count);
        for (int i = 0; i < records.Count; i++)
            await all[i].RenderCard(records[i], overrideCountCheck: true);

        await setOfCollection.RenderSet(setData);
        // The tile gets a copy of the record, so that the caller's stays unchanged. The flags make
        // it look complete without the marks of a new event.
        await setOfCollection.RenderProgress(
            new Dictionary<string, object?>(setData) { ["isNewCompleted"] = false, ["isNewUnlocked"] = false, ["isCompleted"] = true });
    }

    /// <summary>
    /// A record without prizes, or with a value of another type, gives an empty panel.
    /// </summary>
    private Task SetPrizes(IReadOnlyDictionary<string, object?> setData) =>
        prizePanel.Render(setData.GetValueOrDefault("prizes") as IReadOnlyDictionary<string, object?> ?? new Dictionary<string, object?>());

    private async Task Play(int showing)
    {
        try
        {
            foreach (Component later in (Component[])[setOfCollection, prizePanel, claimButton])
                later.Hide();
            hurry.Show();
            table.Show();
            light.SetScale(FIRST_LIGHT);
            // Puts the cards back to their places, since an earlier showing may have left them
            // small and turned in the middle.
            Pose(0f);

            await Pause(LOOK_SECONDS);
            // For 9 cards the whole takes about 0.4 + 9 * 0.06 + 0.4 + 0.45 = 1.79 seconds. The
            // note rises by one with each card.
            for (int i = 0; i < cards.Count && !hurried.Task.IsCompleted; i++)
            {
                cards[i].SmallJoy(SoundSource.FirstNoteOf(cards.Count) + i);
                await Pause(BEAT_GAP);
            }

            await Pause(LOOK_SECONDS);
            // A swing that has begun isn't cut short by a press: hurried is only checked before
            // it.
            if (!hurried.Task.IsCompleted)
                await this.Animate(SWING_SECONDS, Pose, Curve.InQuad);
        }
        finally
        {
            // In the finally block, so that the player gets to the prize even if the animation
            // fails, but not if the popup was hidden, shown again or destroyed meanwhile.
            if (showing == showings && this.Exists())
                ShowPrize();
        }
    }

    private void ShowPrize()
    {
        hurry.Hide();
        table.Hide();
        _ = light.ScaleTo(1f, LIGHT_SECONDS, Curve.OutBack);
        setOfCollection.PopIn();
        setOfCollection.BigJoy().Forget("Showing joy");
        prizePanel.PopIn();
        claimButton.PopIn();
    }

    private void Pose(float t)
    {
        foreach (CardItem card in cards)
            Pose(card, t);
    }

    /// <summary>Moves a card along a curve from its place to the middle.</summary>
    private void Pose(CardItem card, float t)
    {
        // The way from the card's place to the table's middle, in the place's own coordinates. It
        // is turned by 160 * t * (1 - t) degrees, which is 0 at both ends and 40 halfway, so the
        // path bends but still ends in the middle. At t = 0.5 the card is half the distance away,
        // at 0.65 of its size and tilted by 40 degrees.
        Vector3 way = card.Transform.Parent!.ToLocal(table.Transform.Position);
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(SWING_DEGREES) * t * (1f - t));
        card.Rect.AnchoredPosition = new Vector2(way.X * cos - way.Y * sin, way.X * sin + way.Y * cos) * t;
        card.SetScale(float.Lerp(1f, SMALLEST, t));
        card.Transform.LocalAngles = new Vector3(0f, 0f, SWING_DEGREES * t * t);
    }

    /// <summary>
    /// Once hurried is completed, every further pause returns at once, so one press skips them all.
    /// </summary>
    private Task Pause(float seconds) => Task.WhenAny(hurried.Task, Clock.GameDelay(seconds, UntilDestroyed));
}
