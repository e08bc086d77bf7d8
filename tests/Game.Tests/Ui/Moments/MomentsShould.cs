using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Ui;

/// <summary>The content can open offers and popups at certain moments of the game.</summary>
public sealed class MomentsShould
{
    private const string MOMENT = "2026-01-07T19:00:00Z";

    private readonly List<string> seen = [];

    [Fact]
    public void OpenTheirOffer()
    {
        IEnumerable<string> offers = Moments.All.Select(moment => $$"""
            { "id": "at_{{moment}}", "type": "pack", "price": { "GM": 5 }, "triggers": [{ "id": "{{moment}}", "properties": {}, "priority": 1 }],
              "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } }
            """);
        using PlayedBoard game = Start(new() { ["store"] = $"[{string.Join(", ", offers)}]" });
        CloseAll(game, Task.CompletedTask);
        Assert.Equal(["at_AppLoad", "at_PostAppLoad"], seen.Distinct());

        foreach (string moment in Moments.All.Except(["AppLoad", "PostAppLoad"]))
        {
            seen.Clear();
            // When coins or gems run out for the first time, only a note opens. The offer comes when the player tries again.
            int times = moment is "OutOfCoins" or "OutOfGems" ? 2 : 1;
            for (int time = 0; time < times; time++)
                CloseAll(game, game.Managers.Features.Get<Teller>().Tell(Enum.Parse<EventType>(moment)));

            Assert.Contains($"at_{moment}", seen);
        }
    }

    /// <summary>The content can use every moment, except for those that never happen.</summary>
    [Fact]
    public void BeAvailableToTheContent() => Assert.Equal(
        ["None", "EmptyStep", "LikeUsPopUpRender", "AfterInvite", "AfterCharacterUnlock"],
        Enum.GetNames<EventType>().Except(Moments.All));

    /// <summary>The content chooses the moment of the popup, and how often it opens.</summary>
    [Theory]
    [InlineData("daily_missions", "dailyMissionsPopup")]
    [InlineData("animal_challenge_reminder", "animal_challenge_reminder_popup")]
    public void OpenThePopupThatTheContentChooses(string popup, string id)
    {
        using PlayedBoard game = Start(new()
        {
            ["title-data"] = $$"""
                { "json": { "unlock_config": { "unlockBarIsActive": false },
                  "popup_moments": { "{{popup}}": { "triggers": [{ "id": "MenuClosed" }], "rest_hours": 3 } } } }
                """
        }, at: "2026-01-15T13:00:00Z");
        game.Player.AddVirtualCurrency(new Dictionary<string, long> { ["AT"] = 100_000 });
        CloseAll(game, Task.CompletedTask);
        Assert.Equal([id], Close("MenuClosed"));
        Assert.Empty(Close("MenuClosed"));
        Assert.Empty(Close("TradingPopupClosed"));

        string[] Close(string moment)
        {
            seen.Clear();
            CloseAll(game, game.Managers.Features.Get<Teller>().Tell(Enum.Parse<EventType>(moment)));
            return [.. seen];
        }
    }

    private static PlayedBoard Start(Dictionary<string, string> content, string at = MOMENT) => new(
        player => (player.Level, player.Balances["GM"]) = (20, 100), at: at, content: content, addFeatures: [typeof(Teller), typeof(KnownEvents)]);

    /// <summary>Closes all popups until the moment is over and the game is quiet.</summary>
    private void CloseAll(PlayedBoard game, Task ending) => game.RunUntil(() =>
    {
        if (game.Router.popUps.FindShown() is not { } popup)
            return ending.IsCompleted && !game.Router.popUps.HasEventsInStack() && game.Router.popUps.OpenPopupsAmount == 0;

        seen.Add(popup is CommercialPopup offer ? offer.iapItemId : popup.id);
        popup.Close();
        game.RunUntil(() => !popup.SceneObject.IsActiveInScene);
        return false;
    }, 120f);
}
