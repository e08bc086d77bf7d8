using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A wheel with its controls: the button, the bet, and the spins that are left.</summary>
public sealed class WheelControls : Component
{
    /// <summary>How much faster everything runs during auto-play.</summary>
    private const float AUTO_PLAY_SPEED = 2f;

    [SceneData] internal RouletteWheel wheel = null!;
    [SceneData] internal PlayButton spinButton = null!;
    [SceneData] internal BetButton betButton = null!;
    [SceneData] internal Counter tokensCounter = null!;

    public bool IsAutoPlayOn => spinButton.IsAutoPlayOn;
    public float Speed => IsAutoPlayOn ? AUTO_PLAY_SPEED : 1f;

    /// <summary>Locks the controls during a turn, except for stopping auto-play.</summary>
    public void SetBusy(bool isBusy)
    {
        betButton.SetInteractable(!isBusy);
        spinButton.UpdateRoundStatus(isBusy);
    }

    public void TurnAutoPlayOff()
    {
        if (IsAutoPlayOn)
            spinButton.SetPlayMode(false);
    }

    public void RenderBet(Bet bet, long tokens)
    {
        betButton.Render(bet);
        spinButton.isTurnAllowed = tokens >= bet.value;
    }
}
