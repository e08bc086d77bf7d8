/*
 * Turns the state of the pass into the look of its badge. ShowState raises one plate event and
 * then, if all leaves have grown, the completion event; the handlers attached in Build swap the
 * plate and show the tick. The badge doesn't store the state, so a caller passes all of it each
 * time.
 */
namespace Kestrane.Ombrix;

/// <summary>The pass's badge on the board. It shows the points of each turn, whether the pass is golden, and whether all leaves have grown.</summary>
public sealed class SeasonPassBadge : TournamentBadge
{
    [SceneData] internal Counter goldTarget = null!;

    /// <summary>
    /// Of the first three, ShowState raises exactly one per call; a free pass raises OnFree even
    /// with isNew set.
    /// </summary>
    public readonly SceneEvent OnFree = new(), OnPremium = new(), OnPremiumActivated = new(), OnAllMissionsCompleted = new();

    /// <param name="isNew">Animates the change to gold.</param>
    public void ShowState(bool isPremium, bool areAllMissionsCompleted, bool isNew = false)
    {
        (!isPremium ? OnFree : isNew ? OnPremiumActivated : OnPremium).Raise();
        // Has to follow the plate event, whose handler hides the tick. For a golden, completed
        // pass, OnPremium hides it and this shows it again.
        if (areAllMissionsCompleted)
            OnAllMissionsCompleted.Raise();
    }
}

internal sealed class PassBadgeLayout : CanvasLayout<SeasonPassBadge>
{
    private const string PLATE = "stickerPass", GOLDEN_PLATE = "buttonRoundGold";

    protected override void Build(Rect root, SeasonPassBadge badge)
    {
        // Dress runs first, because the plate is found as the parent of badge.picture.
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
        badge.CountsBeside(Spot.Left);

        void Show(string picture)
        {
            plate.Picture = plate.Host.Assets.GetPicture(picture);
            // Clears the tick of an earlier state, since no event reports unfinished missions.
            complete.Hide();
        }
    }
}
