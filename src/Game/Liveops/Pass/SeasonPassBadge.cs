namespace Kestrane.Ombrix;

/// <summary>The pass's badge on the board. It shows the points of each turn, whether the pass is golden, and whether all leaves have grown.</summary>
public sealed class SeasonPassBadge : TournamentBadge
{
    [SceneData] internal Counter goldTarget = null!;

    public readonly SceneEvent OnFree = new(), OnPremium = new(), OnPremiumActivated = new(), OnAllMissionsCompleted = new();

    /// <param name="isNew">Animates the change to gold.</param>
    public void ShowState(bool isPremium, bool areAllMissionsCompleted, bool isNew = false)
    {
        (!isPremium ? OnFree : isNew ? OnPremiumActivated : OnPremium).Raise();
        if (areAllMissionsCompleted)
            OnAllMissionsCompleted.Raise();
    }
}

internal sealed class PassBadgeLayout : CanvasLayout<SeasonPassBadge>
{
    private const string PLATE = "stickerPass", GOLDEN_PLATE = "buttonRoundGold";
    private const float POINTS_SECONDS = 1.1f, RISE = 34f;

    protected override void Build(Rect root, SeasonPassBadge badge)
    {
        new TournamentBadgeLayout("sprout", "Pass", "sprout", isRight: true).Dress(root, badge);
        Image plate = badge.picture!.Transform.Parent!.SceneObject.Get<Image>()!;
        Image complete = plate.Image("tick").Sized(56f, 56f).At(Spot.BottomLeft, -4f, -2f).PopsIn().Hidden();
        badge.OnFree.Add(() => Show(PLATE));
        badge.OnPremium.Add(() => Show(GOLDEN_PLATE));
        badge.OnPremiumActivated.Add(() =>
        {
            Show(GOLDEN_PLATE);
            plate.BigJoy().Forget("Celebrating a golden pass");
        });
        badge.OnAllMissionsCompleted.Add(complete.Show);

        badge.goldTarget = plate.Add<Rect>("Gold").Fill().With<Counter>();
        badge.goldTarget.OnBeat.Add(plate.Beat);
        AddPoints(root, badge);

        void Show(string picture)
        {
            plate.Picture = plate.Host.Assets.GetPicture(picture);
            complete.Hide();
        }
    }

    /// <summary>Adds the label for new points, which rise beside the badge and are gone before the next bridge.</summary>
    private static void AddPoints(Rect root, SeasonPassBadge badge)
    {
        Label points = root.Text("", Look.Number with { Size = 40f, Color = Look.Leaf }).At(Spot.Left, -30f).Hidden();
        CanvasGroup light = points.With<CanvasGroup>();
        badge.amountReceived = points.With<TextHolder>();
        (badge.amountReceived.textEl, badge.amountReceived.template) = (points, "+{0}");
        points.With<Animator>().State("In", POINTS_SECONDS)
            .Track(t => points.At(Spot.Left, -30f, RISE * (t - 0.5f)), Curve.OutQuad)
            .Track(t => light.Alpha = t, new Curve((0f, 0f), (0.15f, 1f), (0.7f, 1f), (1f, 0f)))
            .At(POINTS_SECONDS, points.Hide);
        badge.OnUpdateAmountReceived.Add(points.PopIn);
    }
}
