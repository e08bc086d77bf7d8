namespace Kestrane.Ombrix;

/// <summary>Places the ladder beside the hats, which are pressed directly.</summary>
internal sealed class VadizCanvasLayout : GuessingCanvasLayout<VadizCanvas>
{
    protected override Color Cloth => new(90, 47, 168);

    protected override GuessingGame AddGame(Rect screen, VadizCanvas canvas, Theatre theatre)
    {
        canvas.banner = screen.Banner("Round 1 of 6", "ribbonTheatre", 560f, out Label round).At(Spot.Top, y: 16f);
        canvas.map = screen.Add(new PrizeLadderLayout(canvas.moreHats = [])).At(Spot.TopRight, 8f, 176f);
        canvas.hatOnTop = canvas.map.prize!.Transform.Parent!.ExtraHat();
        canvas.map.levelText = round.With<Counter>();
        (canvas.map.levelText.text, canvas.map.levelText.template) = (round, "Round {0} of {1}");

        VadizGame game = theatre.With<VadizGame>();
        HatTrick trick = game.trick = theatre.With<HatTrick>();
        (trick.theatre, trick.hats) = (theatre, theatre.table.Add<Hats>());
        return game;
    }
}

[Asset("Minigame-GuessingGame")]
internal sealed class HatsSceneLayout() : EventSceneLayout<VadizCanvas>(new VadizCanvasLayout(), typeof(TheatreForms));
