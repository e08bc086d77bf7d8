namespace Kestrane.Ombrix;

/// <summary>The coins of a raid, and the factors that multiply them at the end.</summary>
public sealed class Loot : Component
{
    private const float SLAM_SECONDS = 0.18f, LEAVE_SECONDS = 0.7f;

    /// <summary>The factor stays until the number has grown.</summary>
    private static readonly Curve leaving = new((0f, 1f), (0.75f, 1f), (1f, 0f));

    [SceneData] internal Counter counter = null!;
    [SceneData] internal Image badge = null!;
    [SceneData] internal Label factor = null!;

    /// <param name="amount">The coins for a bet of 1.</param>
    /// <param name="type">The bet's type, which gives the badge the same colour as on the board.</param>
    public void Render(long amount, int bet, BetTypes type)
    {
        badge.Picture = Host.Assets.GetPicture(type switch
        {
            BetTypes.none or BetTypes.regular => "buttonRound",
            BetTypes.mid => "buttonRoundGold",
            BetTypes.boosted => "buttonRoundOrange",
            _ => "buttonRoundPurple"
        });
        counter.SetValue(amount, 0);
        factor.Text = $"x{bet}";
        badge.SetScale(1f);
        badge.SceneObject.SetActive(bet > 1);
    }

    /// <summary>
    /// Slams the badge onto the number, which then grows by the factor. The badge leaves, because beside the product it would ask for another
    /// multiplication.
    /// </summary>
    public async Task Multiply(int by)
    {
        factor.Text = $"x{by}";
        badge.Show();
        await badge.Animate(SLAM_SECONDS, t => badge.SetScale(float.Lerp(2.6f, 1f, t)), Curve.InQuad);
        this.Beat();
        badge.Burst(Bursts.Coins);
        counter.IncreaseValue(counter.Value * (by - 1), Math.Max(1L, (long)counter.Value));
        _ = badge.Animate(LEAVE_SECONDS, badge.SetScale, leaving);
    }
}
