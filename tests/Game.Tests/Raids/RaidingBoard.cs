using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Raids;

/// <summary>A board whose first pillars hold steals.</summary>
internal sealed class RaidingBoard(
    int raids = 1, Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null, IReadOnlyList<Type>? addFeatures = null,
    bool hasCable = false, string store = "[]", int jackpotOneIn = 3, int mostBoxes = 6, string firstBar = "{}")
    : PlayedBoard(
        player => player.Level = 2, wrapTransport: wrapTransport, addFeatures: addFeatures, hasCable: hasCable,
        content: new()
        {
            ["outcomes"] = $$"""{ "first": [{{string.Join(',', Enumerable.Repeat("\"Steal\"", raids))}}] }""",
            ["store"] = store,
            ["gae/tutorial"] = firstBar,
            ["raids"] = $$"""{ "pillars": { "Attack": 0, "Steal": 0 }, "jackpotOneIn": {{jackpotOneIn}}, "mostBoxes": {{mostBoxes}} }""",
        })
{
    private const float LONGEST_WAIT = 90f;

    /// <summary>Builds a bridge to a steal, and waits until the player can open the chests.</summary>
    public StealMiniGame GoStealing()
    {
        StartBuilding();
        RunUntil(Sees<StealMiniGame>, LONGEST_WAIT);
        Run(1.5f);
        return Find<StealMiniGame>();
    }

    /// <summary>Opens chests until none can be opened any more.</summary>
    public void OpenChests(StealMiniGame steal, float pause = 1f)
    {
        foreach (StealGameItem chest in steal.stealGameItem)
        {
            if (!chest.button.IsInteractable || chest.IsOpen)
                continue;

            Click(chest.button);
            Run(pause);
        }

        RunUntil(() => steal.quitButton.SceneObject.IsActive, 15f);
        Run(1f);
    }

    public void GoHome(StealMiniGame steal)
    {
        Click(steal.quitButton);
        RunUntil(() => !Board.IsTurnInProgress, LONGEST_WAIT);
    }
}
