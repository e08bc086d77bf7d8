namespace Kestrane.Ombrix;

/// <summary>Amounts that have just arrived at a counter: they rise from it, and fade.</summary>
internal static class GivenAmounts
{
    private const float SECONDS = 1.4f, RISE = 46f, WIDTH = 320f, HEIGHT = 90f;

    public static Label GivenAmount(this Component counted, Spot start)
    {
        Rect given = counted.Area().At(start).Hidden();
        CanvasGroup group = given.With<CanvasGroup>();
        given.With<Animator>().State("Rise", SECONDS)
            .Track(t => given.AnchoredPosition = new Vector2(0f, RISE * t), Curve.OutQuad)
            .Track(t => group.Alpha = t, new Curve((0f, 1f), (0.7f, 1f), (1f, 0f)))
            .At(SECONDS, given.Hide);
        return given.Text("", Look.Heading).Sized(WIDTH, HEIGHT).At(Spot.Middle);
    }

    public static void ShowGiven(this Label given, double amount)
    {
        given.Text = "+" + Conversion.FormatNumber(amount);
        given.Transform.Parent!.Show();
    }
}
