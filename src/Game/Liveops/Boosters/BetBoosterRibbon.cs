namespace Kestrane.Ombrix;

/// <summary>The booster on the bet button, with its time.</summary>
internal sealed class BetBoosterRibbon : Component
{
    [SceneData] internal Timer timer = null!;
    [SceneData] internal Button button = null!;
}
