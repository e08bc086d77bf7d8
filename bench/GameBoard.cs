/*
 * Puts the real board on a scene together with a Meter and keeps it busy by starting the next
 * bridge whenever a turn ends.
 */
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Bench;

/// <summary>The game's own board, played without a pause.</summary>
[Asset("GameBoard")]
internal sealed class GameBoard : SceneLayout
{
    protected override void Build(Scene scene) => scene.Add<Meter>().With<Player>();

    private sealed class Player : Component
    {
        public override void Started() => Play().Forget("Playing the board");

        private async Task Play()
        {
            GamePlayManager board = await SampleBoard.Open(Host, new SampleTurns(Host, "Single Gold", "", "Steps"));
            // The handler is added before the first bridge starts, so that no turn's end is
            // missed. The call below sets the chain going; after that, each turn starts its
            // successor.
            board.OnTurnEnded.Add(() => board.StartBridge(isAutoBet: true, isBuildPerfect: true, speedMultiplier: 1f));
            board.StartBridge(isAutoBet: true, isBuildPerfect: true, speedMultiplier: 1f);
        }
    }
}
