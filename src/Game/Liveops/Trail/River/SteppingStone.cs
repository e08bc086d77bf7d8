namespace Kestrane.Ombrix;

/// <summary>A stone or a leaf in the river, with the prize that lies on it. A milestone's prize hangs on a post at the bank.</summary>
public sealed class SteppingStone : Component
{
    private const float SIGN_HEIGHT = 0.12f, SIGN_SIZE = 0.92f, POST_SIGN_HEIGHT = 1.32f, POST_SIGN_SIZE = 1.15f;

    /// <summary>What the player has won is seen above their head for a moment.</summary>
    private const float WON_HEIGHT = 2.3f, WON_SIZE = 1.25f, WON_SECONDS = 1.1f, FADE_SECONDS = 0.2f;
    private const float SINK_SECONDS = 0.5f, WAVE_SECONDS = 0.9f, WAVES_APART = 0.16f;

    private static readonly Curve sinking = new((0f, 0f), (0.2f, -0.12f), (0.5f, 0.04f), (1f, 0f));
    private static readonly Color foam = new(255, 255, 255, 200);

    [SceneData] internal MeshView slab = null!;

    /// <summary>The stone's form without a prize.</summary>
    [SceneData] internal Mesh plain = null!;

    /// <summary>Null for the spring, whose flower holds the prize.</summary>
    [SceneData] internal MeshView? post;

    private Sign? sign, postSign, wonSign;
    private bool hasSign;

    /// <param name="prize">Null for an empty stone.</param>
    public void RenderPrize(TrailPrize? prize)
    {
        TrailPrizeType type = prize?.Type ?? TrailPrizeType.Empty;
        slab.Mesh = type switch
        {
            TrailPrizeType.Milestone or TrailPrizeType.GrandPrize => TrailForms.GoldenStone,
            TrailPrizeType.Double => TrailForms.DoubleLeaf,
            _ => plain,
        };

        wonSign?.Hide();
        hasSign = type is TrailPrizeType.Bundle or TrailPrizeType.Double;
        if (hasSign)
            sign ??= this.Sign("gift", height: SIGN_HEIGHT, size: SIGN_SIZE);
        if (type == TrailPrizeType.Double)
            sign!.Show("x2");
        else if (type == TrailPrizeType.Bundle)
            sign!.Show(prize!.Preview);
        ShowPrize(true);

        post?.SceneObject.SetActive(type == TrailPrizeType.Milestone);
        if (post != null && type == TrailPrizeType.Milestone)
            (postSign ??= post.Sign("gift", height: POST_SIGN_HEIGHT, size: POST_SIGN_SIZE)).Show(prize!.Preview);
    }

    /// <summary>Hides the prize while the player stands on the stone.</summary>
    public void ShowPrize(bool isShown) => sign?.SceneObject.SetActive(isShown && hasSign);

    /// <summary>Lets the stone sink under the player who lands on it, and spreads waves.</summary>
    /// <param name="sink">Receives the depth in each frame.</param>
    internal void Land(Action<float> sink)
    {
        ShowPrize(false);
        slab.Animate(SINK_SECONDS, depth =>
        {
            slab.Transform.LocalPosition = new Vector3(0f, depth, 0f);
            sink(depth);
        }, sinking);
        for (int i = 0; i < 2; i++)
            Spread(WAVES_APART * i).Forget("Drawing waves around a stone");
    }

    /// <summary>Lets the prize fly up. What lies on a stone is for a bet of 1, so what it has brought is told.</summary>
    internal void Win(TrailPrize stop)
    {
        if (stop.Type == TrailPrizeType.Empty)
            return;

        slab.Burst(stop.Type == TrailPrizeType.Bundle ? Bursts.Coins : Bursts.Petals, stop.Type == TrailPrizeType.Bundle ? 0.8f : 1f);
        if (stop.Type == TrailPrizeType.Bundle)
            Tell(stop).Forget("Showing what a stone has brought");
    }

    private async Task Tell(TrailPrize stop)
    {
        Sign shown = wonSign ??= this.Sign("gift", height: WON_HEIGHT, size: WON_SIZE);
        shown.Show(stop.Preview);
        shown.Show();
        await shown.Animate(FADE_SECONDS, t => shown.SetScale(t), Curve.OutBack);
        await Clock.GameDelay(WON_SECONDS, UntilDestroyed);
        await shown.Animate(FADE_SECONDS, t => shown.SetScale(1f - t));
        shown.Hide();
    }

    private async Task Spread(float delay)
    {
        await Clock.GameDelay(delay, UntilDestroyed);
        MeshView wave = this.Mesh(TrailForms.Wave).Standing(0f, 0.06f, 0f);
        await wave.Animate(WAVE_SECONDS, t =>
        {
            wave.Transform.LocalScale = new Vector3(0.7f + 1.6f * t, 1f, 0.7f + 1.6f * t);
            wave.Material.Color = new Color(foam, (1f - t) * 0.8f);
        }, Curve.OutQuad);
        wave.SceneObject.Destroy();
    }
}
