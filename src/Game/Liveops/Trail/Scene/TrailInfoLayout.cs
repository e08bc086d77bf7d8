namespace Kestrane.Ombrix;

[Asset("trailInfoPopup")]
internal sealed class TrailInfoLayout() : PointsLayout(
    "Up the river!", "ribbonTrail", "Let's go!", (Currencies.TRAIL_SPINS, "Spin the wheel and hop from leaf to leaf."),
    ("balloon", "The balloon carries you furthest."), ("chestGold", "The best waits at the spring!"));
