namespace Kestrane.Ombrix;

[Asset("trailInfoPopup")]
internal sealed class TrailInfoLayout() : PointsLayout(
    "Up the river!", "ribbonTrail", "Let's go!", ("TS", "Spin the wheel and hop from leaf to leaf."),
    ("balloon", "The balloon carries you furthest."), ("chestGold", "The best waits at the spring!"));
