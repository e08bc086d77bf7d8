using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Bench;

/// <summary>The game's own board with a badge in every place, on which turns are played without a pause, or nothing happens.</summary>
[Asset("Board")]
internal sealed class BoardScene : SceneLayout
{
    /// <summary>After this many turns, code is compiled, pictures are painted, and the sea around the board is full.</summary>
    private const int TURNS_TO_WARM_UP = 12;
    private const float REST_TO_WARM_UP = 5f;
    private const float HURRY = 4f;

    private static readonly (Place Place, string Picture)[] badges =
    [
        (Place.Left1, "paw"), (Place.Left2, "trophy"), (Place.Left3, "gift"),
        (Place.Right1, "crown"), (Place.Right2, "calendar"), (Place.Right3, "key"),
    ];

    protected override void Build(Scene scene) => scene.Add<Meter>().With<Player>();

    private static void FillHud(Router router)
    {
        Samples.Fill("hud", router);
        foreach ((Place place, string picture) in badges)
        {
            Sticker badge = router.Put(place, picture, new StickerLayout(picture));
            badge.Show();
            badge.timer!.StartTimer(8000);
            badge.badge!.Show(3);
        }
    }

    private sealed class Player : Component
    {
        private int turns;

        public override void Started() => Play().Forget("Playing the board");

        private async Task Play()
        {
            GamePlayManager board = await SampleBoard.Open(Host, new SampleTurns(Host, "Single Gold", "", "Steps"));
            FillHud(Host.Scenes.Find<Router>()!);
            Meter meter = SceneObject.Get<Meter>()!;
            if (Meter.Options.GetText("rests") != null)
            {
                await Clock.Delay(REST_TO_WARM_UP);
                meter.Begin();
                return;
            }

            board.OnTurnEnded.Add(() =>
            {
                if (++turns == TURNS_TO_WARM_UP)
                    meter.Begin();
                BuildBridge();
            });
            BuildBridge();

            void BuildBridge() => board.StartBridge(isAutoBet: true, isBuildPerfect: true, speedMultiplier: turns < TURNS_TO_WARM_UP ? HURRY : 1f);
        }
    }
}
