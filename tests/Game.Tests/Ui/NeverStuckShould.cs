using Kestrane.Ombrix;
using Kestrane.Stage;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Ui;

/// <summary>Whatever fails, the player must be able to go on within two seconds, and the log must name the failure.</summary>
public sealed class NeverStuckShould
{
    private const string FAULT = "It was made to fail.";
    private const float MOMENT = 0.5f;
    private const float PATIENCE = 2f;

    /// <summary>A raid among the first bridges would wait for answers that this test doesn't give.</summary>
    private const string NO_RAIDS = """{ "first": ["sog", "mog", "shield", "sog", "steps", "pog", "sog", "mog", "sog", "steps"] }""";

    private readonly List<string> stuck = [];

    [Fact]
    public void WhateverAListenerThrows()
    {
        using PlayedBoard game = Open();
        HashSet<string> raised = [];
        List<FaultyListener> listeners = FaultyListener.ForAll(game, name => raised.Add(name));
        listeners.ForEach(listener => listener.Add());
        Play(game);
        listeners.ForEach(listener => listener.Remove());
        Assert.InRange(raised.Count, 60, int.MaxValue);

        int faults = 0;
        listeners = FaultyListener.ForAll(game, _ =>
        {
            faults++;
            throw new InvalidOperationException(FAULT);
        });
        foreach (FaultyListener faulty in listeners.Where(listener => raised.Contains(listener.Name)))
        {
            faulty.Add();
            Try(faulty.Name, () => Play(game));
            faulty.Remove();
        }

        Assert.Empty(stuck);
        Assert.Equal(faults, game.Errors.Count(error => error.Contains(FAULT, StringComparison.Ordinal)));
    }

    [Fact]
    public void WhateverAPredicateOrItsPopupDoes()
    {
        using PlayedBoard game = Open();
        game.Host.Assets.AddClasses(typeof(NeverStuckShould).Assembly);
        Popups popups = game.Router.popUps;
        Ombrix.PredicateManager predicates = popups.predicateManager!;
        HashSet<string> tried = [];
        foreach (PopupEvent chain in popups.events)
        {
            // Some predicates follow many moments. Each one is tried once, and the first one of each moment as well.
            foreach (string name in chain.predicates.Where((name, place) => tried.Add(name) || place == 0))
            {
                Assert.NotNull(predicates.GetPredicate(name));
                foreach (Func<Popups, Task<PopUp?>> fault in FaultyPredicates.Faults)
                {
                    int errors = game.Errors.Count;
                    popups.predicateManager = new FaultyPredicates(name, () => fault(popups));
                    popups.ActivatePopupsFromEvent(chain.type, null, "").Forget("Running a chain");
                    game.Run(chain.beforeStartDelay + MOMENT);
                    Try($"{chain.type}, {name}, {fault.Method.Name}", () => GoOn(game));
                    Assert.NotEqual(errors, game.Errors.Count);
                }
            }
        }

        popups.predicateManager = predicates;
        Assert.Empty(stuck);
        Play(game);
    }

    private static PlayedBoard Open() => new(player => player.Balances["ST"] = 5_000, content: new() { ["outcomes"] = NO_RAIDS })
    {
        ExpectsErrors = true,
    };

    /// <summary>Plays a turn, opens a popup and the menu, and visits the island, each as soon as the game allows it.</summary>
    private static void Play(PlayedBoard game)
    {
        Router router = game.Router;
        game.Build();
        GoOn(game);

        PopUp popup = game.Await(router.popUps.FindAsync("insufficientFunds"))!;
        router.popUps.Open(popup).Forget("Opening a popup");
        game.Run(MOMENT);
        GoOn(game);

        router.mainMenu.MenuTrigger();
        game.Run(MOMENT);
        router.mainMenu.MenuTrigger();
        game.Run(MOMENT);
        GoOn(game);

        game.Click(router.menuTabs.GetTab("island")!);
        game.Run(MOMENT);
        game.Click(router.menuTabs.GetTab("game")!);
        GoOn(game);
    }

    private static void GoOn(PlayedBoard game)
    {
        // Popups that the game opens by itself are closed.
        while (game.Router.popUps.OpenPopups is [{ SceneObject.IsActiveInScene: true }, ..])
        {
            game.PressBack();
            game.Run(MOMENT);
        }

        game.RunUntil(() => game.Router.buildButton.isInteractable && !game.Board.IsPaused && !game.Board.IsTurnInProgress, PATIENCE);
    }

    private void Try(string fault, Action play)
    {
        try
        {
            play();
        }
        catch (Exception failure) when (failure is TimeoutException or InvalidOperationException)
        {
            stuck.Add($"{fault}: {failure.Message}");
        }
    }
}
