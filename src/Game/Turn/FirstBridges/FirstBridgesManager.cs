using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows new players how to build, until they have done it.</summary>
public sealed class FirstBridgesManager(Player player, Preferences preferences)
{
    private const string BRIDGES_BUILT = "BridgesBuilt";
    private const int ENOUGH = 2;

    private BuildHint hint = null!;
    private GamePlayManager board = null!;

    private bool IsNeeded => preferences.GetInt(BRIDGES_BUILT) < ENOUGH;

    public void OnSceneLoaded(Router router, GamePlayManager board)
    {
        (hint, this.board) = (router.buildHint, board);
        if (player.Level > 1 || !IsNeeded)
            return;

        board.OnTurnStarted.Add(hint.MakeWay);
        board.OnBridgePieceBuilt += PieceBuilt;
        router.buildButton.OnButtonReleased.Add(hint.MakeWay);
        board.OnSuccess.Add(() => preferences.SetInt(BRIDGES_BUILT, preferences.GetInt(BRIDGES_BUILT) + 1));
        board.OnTurnEnded.Add(ShowNextTurn);
        ShowNextTurn();
    }

    private void ShowNextTurn()
    {
        if (IsNeeded)
            hint.ShowHolding();
    }

    private void PieceBuilt()
    {
        if (IsNeeded && board.IsBridgeLongEnough)
            hint.ShowLettingGo();
    }
}
