namespace Kestrane.Ombrix;

internal sealed class BetButtonLayout : CanvasLayout<BetButton>
{
    public const float SIZE = 156f;
    private const float UNLOCKING_SECONDS = 0.4f;
    private const int HIGH_NOTE = 5;

    protected override void Build(Rect root, BetButton bet)
    {
        root.Sized(SIZE, SIZE);
        bet.background = root.Image("buttonRound").Fill();
        bet.clickButton = bet.background.With<Button>();
        bet.regular = root.Host.Assets.GetPicture("buttonRound");
        bet.mid = root.Host.Assets.GetPicture("buttonRoundGold");
        bet.super = root.Host.Assets.GetPicture("buttonRoundPurple");
        bet.boosted = root.Host.Assets.GetPicture("buttonRoundOrange");
        bet.regularColor = bet.midColor = bet.superColor = bet.boostedColor = Color.White;

        Rect open = bet.background.Area().Fill();
        bet.text = open.Area().Fill(14f).Text("", Look.Number with { Size = 60f }).At(Spot.Middle, y: 16f);
        bet.unlockstr = "x{0}";
        open.Text("BET", Look.Number with { Size = 30f }).At(Spot.Bottom, y: 24f);
        Image padlock = bet.background.Image("lock").Sized(76f, 76f).At(Spot.Middle, y: 22f).Hidden();
        (bet.lockText, bet.lockstr) = (padlock.Text("", Look.Number with { Size = 30f }).Sized(SIZE, 40f).At(Spot.Bottom, y: -32f), "Island {0}");

        bet.OnLock.Add(() => ShowLocked(isLocked: true));
        bet.OnUnlock.Add(() => ShowLocked(isLocked: false));
        bet.OnClick.Add(root.Beat);
        bet.OnMaxBet.Add(() => root.SmallJoy(HIGH_NOTE));
        bet.beforeUnlockingDuration = bet.unlockingDuration = UNLOCKING_SECONDS;
        bet.OnUnlocking.Add(() => padlock.Transform.ScaleTo(0f, UNLOCKING_SECONDS, Curve.InQuad));

        void ShowLocked(bool isLocked)
        {
            padlock.SetScale(1f);
            padlock.SceneObject.SetActive(isLocked);
            open.SceneObject.SetActive(!isLocked);
        }
    }
}
