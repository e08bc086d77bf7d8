namespace Kestrane.Ombrix;

/// <summary>The last card was found: all of the set swing together into one, which bursts into what they bring.</summary>
public sealed class SetCompletePopup : PopUp
{
    private const float BEAT_GAP = 0.06f, LOOK_SECONDS = 0.4f, SWING_SECONDS = 0.45f, SMALLEST = 0.3f;
    private const float SWING_DEGREES = 160f;

    /// <summary>The light grows while the cards come together, and stays as long as the prize does.</summary>
    private const float FIRST_LIGHT = 0.75f, LIGHT_SECONDS = 0.5f;

    [SceneData] internal Button claimButton = null!;
    [SceneData] internal PrizePanel prizePanel = null!;
    [SceneData] internal SetOfCollection setOfCollection = null!;

    [SceneData] internal CardTable table = null!;
    [SceneData] internal ILayout<CardItem> cardLayout = null!;

    /// <summary>Behind everything.</summary>
    [SceneData] internal Rect light = null!;

    /// <summary>Over all of them, for whoever has seen enough.</summary>
    [SceneData] internal Button hurry = null!;

    public readonly SceneEvent OnClickClaim = new();

    /// <summary>Each lies at a place of its own, around the middle of the table.</summary>
    private readonly List<CardItem> all = [];

    /// <summary>Those of the set that is shown.</summary>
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
        hurried = new TaskCompletionSource();
        Play(++showings).Forget("Celebrating a set");
    }

    public override void Disabled()
    {
        base.Disabled();
        showings++;
        hurried.TrySetResult();
    }

    /// <summary>It has to be taken.</summary>
    public override void OnNavigation()
    {
    }

    /// <summary>Ends when all is drawn.</summary>
    /// <param name="setData">With its "prizes".</param>
    public async Task Render(IReadOnlyDictionary<string, object?> setData)
    {
        await SetPrizes(setData);
        var records = setData.Records("cards");
        while (all.Count < records.Count)
            all.Add(table.AddPlace().Add(cardLayout).At(Spot.Middle));
        table.Spread(records.Count);
        cards = all[..records.Count];
        for (int i = 0; i < all.Count; i++)
        {
            all[i].SceneObject.SetActive(i < records.Count);
            if (i < records.Count)
                await all[i].RenderCard(records[i], overrideCountCheck: true);
        }

        await setOfCollection.RenderSet(setData);
        await setOfCollection.RenderProgress(
            new Dictionary<string, object?>(setData) { ["isNewCompleted"] = false, ["isNewUnlocked"] = false, ["isCompleted"] = true });
    }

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
            Pose(0f);

            await Pause(LOOK_SECONDS);
            for (int i = 0; i < cards.Count && !hurried.Task.IsCompleted; i++)
            {
                cards[i].SmallJoy(SoundSource.FirstNoteOf(cards.Count) + i);
                await Pause(BEAT_GAP);
            }

            await Pause(LOOK_SECONDS);
            if (!hurried.Task.IsCompleted)
                await this.Animate(SWING_SECONDS, Pose, Curve.InQuad);
        }
        finally
        {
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

    /// <summary>From its own place to the middle, on a bend.</summary>
    private void Pose(CardItem card, float t)
    {
        Vector3 way = card.Transform.Parent!.ToLocal(table.Transform.Position);
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(SWING_DEGREES) * t * (1f - t));
        card.Rect.AnchoredPosition = new Vector2(way.X * cos - way.Y * sin, way.X * sin + way.Y * cos) * t;
        card.SetScale(float.Lerp(1f, SMALLEST, t));
        card.Transform.LocalAngles = new Vector3(0f, 0f, SWING_DEGREES * t * t);
    }

    private Task Pause(float seconds) => Task.WhenAny(hurried.Task, Clock.GameDelay(seconds, UntilDestroyed));
}
