using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>A steal in which some chests are open already, some seconds after the next one was pressed.</summary>
internal abstract class StealGallery(string last, float seconds, int multiplier = 1) : CanvasLayout<StealMoment>
{
    protected override void Build(Rect root, StealMoment moment)
    {
        moment.screen = root.Fill().Add(new StealMiniGameLayout());
        moment.seconds = seconds;
        moment.game = new SampleSteal(last, new RaidTerms(Bet: 5, Multiplier: multiplier));
    }
}

/// <summary>Opens the steal's chests when the page is shown.</summary>
internal sealed class StealMoment : Component, ITakesItsTime
{
    private static readonly int[] chests = [0, 5, 7, 2, 4];

    [SceneData] internal StealMiniGame screen = null!;
    [SceneData] internal SampleSteal game = null!;
    [SceneData] internal float seconds;

    public async Task GetReady()
    {
        await game.Begin();
        await screen.RenderUI(game);
        await Clock.GameDelay(1f);
        foreach (int chest in chests[..^1])
        {
            screen.stealGameItem[chest].button.OnClick.Raise();
            await Clock.GameDelay(1.6f);
        }

        screen.stealGameItem[chests[^1]].button.OnClick.Raise();
        if (seconds > 0f)
            await Clock.GameDelay(seconds);
    }
}

/// <summary>A steal with coins in four chests, and then the given content.</summary>
internal sealed class SampleSteal(string last, RaidTerms terms) : StealGames(null, new StealData(
    "", new OpponentRecord("mina", "Mina", 6, "Avatar/rabbit", "rabbit"), "bot", 800, 8000,
    [.. new[] { 900, 450, 1200, 650 }.Select(coins => new StealStep("steal_empty", new StealPrize(coins))),
     new StealStep(last, new StealPrize(700))]))
{
    protected override TimeProvider Clock => TimeProvider.System;

    public Task Begin() => Start(terms);
    public override bool CanLeave => true;
    public override Task QuitGame() => Task.CompletedTask;
}

[Asset("raidSteal", Label = "Gallery")]
internal sealed class StealingGallery() : StealGallery("steal_empty", 1.1f);

/// <summary>A steal while a booster multiplies its coins.</summary>
[Asset("raidStealBoosted", Label = "Gallery")]
internal sealed class BoostedGallery() : StealGallery("steal_empty", 1.1f, multiplier: 2);

[Asset("raidStealJackpot", Label = "Gallery")]
internal sealed class JackpotGallery() : StealGallery("steal_jackpot", 1.9f);

[Asset("raidStealAlarm", Label = "Gallery")]
internal sealed class AlarmGallery() : StealGallery("steal_mine", 1.3f);

/// <summary>The end of a steal.</summary>
[Asset("raidStealEnd", Label = "Gallery")]
internal sealed class EndGallery() : StealGallery("steal_jackpot", 7f);
