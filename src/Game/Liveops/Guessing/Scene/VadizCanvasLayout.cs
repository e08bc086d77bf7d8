namespace Kestrane.Ombrix;

/// <summary>Places the ladder beside the hats, which are pressed directly.</summary>
internal sealed class VadizCanvasLayout : GuessingCanvasLayout<VadizCanvas>
{
    protected override Color Cloth => new(90, 47, 168);

    protected override GuessingGame AddGame(Rect screen, VadizCanvas canvas, Theatre theatre)
    {
        canvas.banner = screen.Banner("Round 1", "ribbonTheatre", 560f).At(Spot.Top, y: 16f);
        canvas.round = canvas.banner.SceneObject.GetAllBelow<Label>().First();
        canvas.ladderPlace = screen.Area().At(Spot.TopRight, 20f, 176f);

        VadizGame game = theatre.With<VadizGame>();
        HatTrick trick = game.trick = theatre.With<HatTrick>();
        (trick.theatre, trick.hats) = (theatre, theatre.table.Add<Hats>());
        return game;
    }
}

[Asset("Minigame-GuessingGame")]
internal sealed class HatsSceneLayout() : EventSceneLayout<VadizCanvas>(new VadizCanvasLayout());
