namespace Kestrane.Engine.Tests.Examples;

/// <summary>A raid on another player's island: one shot, then what it brought.</summary>
public sealed class AttackMiniGame : Component
{
    [SceneData] internal Label avatarName = null!, prizeSuccess = null!, prizeFail = null!;
    [SceneData] internal Button successOkButton = null!, failOkButton = null!;
    [SceneData] internal Counter score = null!;

    public readonly SceneEvent OnTargetChose = new(), OnHit = new(), OnHitFail = new();
}

[Asset("attackMiniGame")]
internal sealed class AttackMiniGameLayout : CanvasLayout<AttackMiniGame>
{
    protected override void Build(Rect screen, AttackMiniGame game)
    {
        screen.Fill();
        Rect top = screen.Row(gap: 24f).Dock(Side.Top, 128f, inset: 32f);
        game.avatarName = top.Text("", Look.Heading).Grow();
        game.score = top.Add(new CounterLayout("coin"));

        Label hint = screen.Text("Choose a building!", Look.Heading).At(Spot.Bottom, y: 240f);
        Rect success = Result(screen, "Hit!", out game.prizeSuccess, out game.successOkButton);
        Rect fail = Result(screen, "Blocked!", out game.prizeFail, out game.failOkButton);

        Animator states = screen.With<Animator>();
        AnimatorState choose = states.State("Choose", 1.2f).Loop();
        choose.Track(t => hint.SetScale(1f + 0.05f * MathF.Sin(t * MathF.Tau)));

        AnimatorState hit = states.State("Hit", 1f);
        hit.At(0f, screen.Sound("fanfare").Play);
        hit.At(0f, screen.Particles("star", burst: 60).Play);
        hit.At(0.6f, success.Show);

        AnimatorState blocked = states.State("Blocked", 1f);
        blocked.At(0f, screen.Sound("shieldRing").Play);
        blocked.At(0.6f, fail.Show);

        game.OnTargetChose.Add(hint.Hide);
        game.OnHit.Add(hit.Play);
        game.OnHitFail.Add(blocked.Play);
    }

    private static Rect Result(Rect screen, string title, out Label prize, out Button ok)
    {
        Rect panel = screen.Panel(width: 800f).Hidden();
        panel.Ribbon(title);
        prize = panel.Text("", Look.Number);
        ok = panel.Button("Great", Look.Green);
        return panel;
    }
}
