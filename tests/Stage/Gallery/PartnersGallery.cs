using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>The barn raising at a certain moment of a visit.</summary>
/// <param name="focused">The number of the house in front; -1 for a view of all houses.</param>
/// <param name="planks">The number of planks that are added after the player's arrival.</param>
internal abstract class PartnersGallery(int focused, int planks = 0, int plots = 4) : CanvasLayout<PartnersMoment>
{
    protected override void Build(Rect root, PartnersMoment moment)
    {
        moment.canvas = root.Fill().Add(new PartnersCanvasLayout());
        (moment.focused, moment.planks, moment.plots) = (focused, planks, plots);
    }
}

internal sealed class PartnersMoment : Component, ITakesItsTime
{
    private const int GOAL = 260, DONE = 150;

    [SceneData] internal PartnersCanvas canvas = null!;
    [SceneData] internal int focused, planks, plots;

    public async Task GetReady()
    {
        await canvas.Furnish("Partners/Meadow", "Partners/Wheel");
        canvas.meadow.Divide(plots);
        (string Animal, string Name, int Planks)[] partners = [("Bear", "Otto", GOAL), ("Rabbit", "Mina", DONE), ("Panda", "Bao", 40)];
        foreach ((int i, (string animal, string name, int done)) in partners.Index())
        {
            await canvas.meadow.plots[i].Settle("Characters/Fox", $"Characters/{animal}", name, $"Avatar/{animal.ToLowerInvariant()}");
            canvas.meadow.plots[i].Show(done, GOAL, hasNews: i == 2);
            await canvas.meadow.plots[i].ShowStretch(done % 90, 90, Prize("CN", 90_000));
        }

        foreach (PartnersPlot free in canvas.meadow.plots.Skip(partners.Length))
            await free.Offer("Characters/Fox", asked: "Ada");
        canvas.countdown.StartTimer(187_200);
        canvas.lobbyTokens.SetValue(12, 0);
        canvas.grandPrizeText.Text = "Build all four";
        await canvas.grandPrizePanel.Render(Prize("CN", 250_000));
        canvas.wheel.wheel.Render([1, 2, 3, 4, 5, 10], 5);
        canvas.wheel.betButton.Render(5, BetTypes.mid, 1);
        canvas.wheel.tokensCounter.SetValue(12, 0);
        canvas.userScoreCounter.SetValue(95, 0);
        canvas.partnerScoreCounter.SetValue(55, 0);
        (canvas.userName.Text, canvas.partnerName.Text) = ("Marigold", "Mina");
        canvas.userFace.ShowFace("fox");
        canvas.partnerFace.ShowFace("rabbit");
        canvas.progressBar.Render(
            [new(0, Prize("ST", 8), 80), new(1, Prize("CN", 90_000), 170), new(2, Prize("GM", 5), GOAL)],
            Prize("GM", 5), DONE, countCurrentLevel: false);
        if (focused >= 0)
            await canvas.LookAt(canvas.meadow.plots[focused]);
        await Clock.GameDelay(1f);
        if (planks > 0)
            canvas.meadow.plots[focused].Grow(planks, DONE + planks, GOAL, isPartners: false, speed: 1f).Forget("Building");
    }

    internal static Dictionary<string, object?> Prize(string code, long amount) => new() { [code] = amount };
}

[Asset("partnersLobby", Label = "Gallery")]
internal sealed class PartnersLobby() : PartnersGallery(focused: -1);

[Asset("partnersLobbyOfSix", Label = "Gallery")]
internal sealed class PartnersLobbyOfSix() : PartnersGallery(focused: -1, plots: 6);

[Asset("partnersHouse", Label = "Gallery")]
internal sealed class PartnersHouse() : PartnersGallery(focused: 1);

[Asset("partnersHouseMoving", Label = "Gallery")]
internal sealed class PartnersHouseMoving() : PartnersGallery(focused: 1, planks: 50);

[Asset("partnersOnBoard", Label = "Gallery")]
internal sealed class PartnersOnBoard : CanvasLayout<BoardMoment>
{
    protected override void Build(Rect root, BoardMoment view) => view.play = async board =>
    {
        PartnersBadge badge = board.Host.Scenes.Find<Router>()!.Put(Place.Left1, "partnersBadge", new PartnersBadgeLayout("PS", "Partners", "PD"));
        await badge.Render(new() { ["id"] = "partners", ["show_timer"] = true, ["seconds_remaining"] = 86_094 }, null);
        badge.ShowBuilders(
            [new("Otto", "Avatar/bear", 90, 90, HasNews: false, IsCompleted: true, PartnersMoment.Prize("GM", 20)),
             new("Marigold Meadowbrook", "Avatar/rabbit", 60, 90, HasNews: true, IsCompleted: false, PartnersMoment.Prize("CN", 90_000)), null, null],
            hasRequest: true);
        badge.ToggleBadge(show: true, 5);
        await badge.Clock.GameDelay(0.5f);
    };
}
