using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Shows new players how to build bridges, until they have done it, and then where their first building is waiting. Whoever
/// misses again and again is shown once more.
/// </summary>
public sealed class FirstBridgesManager(Player player, Preferences preferences)
{
    private const string BRIDGES_BUILT = "BridgesBuilt";
    private const int ENOUGH = 2;
    private const int TOO_MANY_MISSES = 3;

    private Router router = null!;
    private GamePlayManager board = null!;
    private int missesInARow;

    private bool CanBuild => missesInARow < TOO_MANY_MISSES && (player.Level > 1 || preferences.GetInt(BRIDGES_BUILT) >= ENOUGH);
    private bool HasIsland => player.Level > 1 || player.island!.PlayerIslandItems.Count > 0;

    public void OnSceneLoaded(Router router, GamePlayManager board)
    {
        (this.router, this.board) = (router, board);
        board.OnTurnStarted.Add(MakeWay);
        board.OnBridgePieceBuilt += PieceBuilt;
        router.buildButton.OnButtonReleased.Add(router.buildHint.MakeWay);
        board.OnFail.Add(() => missesInARow++);
        board.OnSuccess.Add(Succeeded);
        board.OnTurnEnded.Add(ShowWhatIsNext);
        router.menuTabs.OnTabSelected.Add(_ => router.islandHint.Hide());
        ShowWhatIsNext();
    }

    private void Succeeded()
    {
        missesInARow = 0;
        preferences.SetInt(BRIDGES_BUILT, Math.Min(preferences.GetInt(BRIDGES_BUILT) + 1, ENOUGH));
    }

    private void MakeWay()
    {
        router.buildHint.MakeWay();
        router.islandHint.Hide();
    }

    private void ShowWhatIsNext()
    {
        if (!CanBuild)
            router.buildHint.ShowHolding();
        else if (!HasIsland)
            router.islandHint.Show();
    }

    private void PieceBuilt()
    {
        if (!CanBuild && board.IsBridgeLongEnough)
            router.buildHint.ShowLettingGo();
    }
}
