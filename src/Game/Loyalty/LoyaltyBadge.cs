namespace Kestrane.Ombrix;

/// <summary>The program's button on the board: the player's tier, their points, and the number of unread messages.</summary>
public sealed class LoyaltyBadge : Sticker
{
    private static readonly string[] tiers = ["medalBronze", "medalSilver", "medalGold", "gem", "crown"];

    [SceneData] internal Image tier = null!;

    /// <summary>The counter of the points that raise the player's tier.</summary>
    [SceneData] internal Counter credits = null!;
    [SceneData] internal Image hand = null!;

    public readonly SceneEvent OnTierChange = new();

    private int? shownTier;

    /// <summary>The server's pictures. The one with the id "tier" has a variant for each tier.</summary>
    public IReadOnlyList<Dictionary<string, object?>>? Images { get; set; }

    /// <summary>Tiers outside the range of the game's own pictures get the lowest or the highest one.</summary>
    public void SetImageTierLevel(int tierLevel)
    {
        tier.Picture = Host.Assets.GetPicture(tiers[Math.Clamp(tierLevel - 1, 0, tiers.Length - 1)]);
        this.ShowPictures(Images, new Dictionary<string, long> { ["tier"] = tierLevel }).Forget("Showing the player's tier");
        if (shownTier != null && shownTier != tierLevel)
            OnTierChange.Raise();
        shownTier = tierLevel;
    }

    public void SetNotification(int count) => ToggleBadge(count > 0, count);

    /// <summary>Shows a hand that points at the badge.</summary>
    public void StartFTUE() => hand.Show();
    public void CompleteFTUE() => hand.Hide();
}

internal sealed class LoyaltyBadgeLayout : CanvasLayout<LoyaltyBadge>
{
    private const float UNLOCKING_SECONDS = 0.8f;

    protected override void Build(Rect root, LoyaltyBadge badge)
    {
        new StickerLayout("medalBronze", "stickerPurple").Dress(root, badge);
        badge.tier = badge.picture!.PictureId("tier");
        badge.credits = badge.tier.With<Counter>();
        badge.counter!.Show();

        badge.unlockingDuration = UNLOCKING_SECONDS;
        badge.OnUnlocking.Add(badge.tier.Beat);
        badge.OnTierChange.Add(() => badge.tier.SmallJoy());
        badge.hand = root.TappingHand().At(Spot.Middle, -40f, -40f).Hidden();
    }
}
