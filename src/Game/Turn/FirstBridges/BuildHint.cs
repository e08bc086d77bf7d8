namespace Kestrane.Ombrix;

/// <summary>A hand that shows how bridges are built, and says the one word that matters next.</summary>
public sealed class BuildHint : Component
{
    internal const string HOLD = "Hold", HELD = "Held", LET_GO = "Let go";

    [SceneData] internal Animator motion = null!;

    /// <summary>The hand presses the button and keeps it down, again and again.</summary>
    public void ShowHolding() => motion.Play(HOLD);

    /// <summary>The player does it now: nothing may be in the way.</summary>
    public void MakeWay() => motion.Play(HELD);

    /// <summary>The moment has come.</summary>
    public void ShowLettingGo() => motion.Play(LET_GO);
}
