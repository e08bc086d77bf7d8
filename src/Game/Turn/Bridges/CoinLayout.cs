namespace Kestrane.Ombrix;

internal sealed class CoinLayout : WorldLayout<Coin>
{
    private const float TURN_SECONDS = 1.6f;
    private const float POP_SECONDS = 0.25f;
    private const float RISE_SECONDS = 0.4f;
    private const float HEIGHT = 0.36f;

    /// <summary>Above the head of the character, who passes at that moment.</summary>
    private const float SIGN_HEIGHT = 1.55f;

    /// <summary>The text rises this far, which makes room for that of the next coin.</summary>
    private const float RISE = 1.2f;

    private static readonly Color gold = new(255, 200, 50), light = new(255, 232, 120), dark = new(226, 150, 24);

    /// <summary>The coin is modelled lying on its side, and then turned upright.</summary>
    private static readonly Mesh form = new Mesh().Add(
        new Mesh().Lathe(
            18, (0f, -0.03f, gold), (0.14f, -0.03f, gold), (0.15f, -0.045f, dark), (0.19f, -0.045f, light), (0.2f, 0f, gold),
            (0.19f, 0.045f, light), (0.15f, 0.045f, dark), (0.14f, 0.03f, gold), (0f, 0.03f, gold)),
        default, new Vector3(90f, 0f, 0f));

    protected override void Build(Transform root, Coin coin)
    {
        (coin.noneColor, coin.regularColor) = (Color.White, Look.Gold);
        (coin.midColor, coin.superColor) = (new Color(255, 168, 62), new Color(255, 120, 214));

        coin.coin = root.Mesh(form).Standing(0f, HEIGHT, 0f).Transform;
        coin.coin.Hide();
        Animator motion = coin.coin.With<Animator>();
        motion.State("In", POP_SECONDS).Track(coin.coin.SetScale, new Curve((0f, 0f), (0.6f, 1.3f), (1f, 1f))).Then("Turn");
        motion.State("Turn", TURN_SECONDS).Loop().Track(t => coin.coin.LocalAngles = new Vector3(0f, t * 360f, 0f));

        Rect sign = root.Canvas(160f, 60f, facesCamera: true).Standing(0f, SIGN_HEIGHT, 0f);
        coin.coinText = sign.Text("", Look.BoardNumber).Fill().Hidden();
        CanvasGroup group = sign.With<CanvasGroup>();
        coin.coinText.With<Animator>().State("Rise", RISE_SECONDS)
            .Track(t => sign.Transform.LocalPosition = new Vector3(0f, SIGN_HEIGHT + RISE * t, 0f), Curve.Linear)
            .Track(t => group.Alpha = t, new Curve((0f, 1f), (0.4f, 1f), (1f, 0f)))
            .At(RISE_SECONDS, coin.coinText.Hide);
    }
}
