namespace Kestrane.Ombrix;

/// <summary>The coins of a raid, and the factors that multiply them at the end.</summary>
public sealed class Loot : Component
{
    private const float SLAM_SECONDS = 0.18f;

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
        badge.SceneObject.SetActive(bet > 1);
    }

    /// <summary>Slams the badge onto the number, which then grows by the factor.</summary>
    public async Task Multiply(int by)
    {
        factor.Text = $"x{by}";
        badge.Show();
        await badge.Animate(SLAM_SECONDS, t => badge.SetScale(float.Lerp(2.6f, 1f, t)), Curve.InQuad);
        this.Beat();
        badge.Burst(Bursts.Coins);
        counter.IncreaseValue(counter.Value * (by - 1), Math.Max(1L, (long)counter.Value));
    }
}
