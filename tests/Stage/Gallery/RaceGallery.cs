using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A race with more boats than usual.</summary>
[Asset("raceOfEight", Label = "Gallery")]
internal sealed class RaceGallery : CanvasLayout<RaceMoment>
{
    protected override void Build(Rect root, RaceMoment moment) => moment.race = root.Fill().Add(new RaceLayout()).Fill().Hidden();
}

internal sealed class RaceMoment : Component, ITakesItsTime
{
    private const int BOATS = 8, OWN_RANK = 3;

    [SceneData] internal RacePopup race = null!;

    public async Task GetReady()
    {
        await race.Render("Harbour race", TournamentSamples.Board(BOATS, OWN_RANK), OWN_RANK, TournamentSamples.Run(race));
        race.Show();
        await Clock.Delay(2.5f);
        race.stage.OnPrizeTapped.Raise(1);
        await Clock.Delay(0.5f);
    }
}
