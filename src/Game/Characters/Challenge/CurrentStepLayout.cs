/*
 * Builds the price button and the row of dots, and stores them in the fields of CurrentStepView,
 * which needs them before it can render. The view only raises events; the handlers added here turn
 * them into a blocked button or a tick.
 */
namespace Kestrane.Ombrix;

/// <summary>The price of the current step, right above it.</summary>
internal sealed class CurrentStepLayout : CanvasLayout<CurrentStepView>
{
    private const float DOT_SIZE = 34f;

    protected override void Build(Rect root, CurrentStepView step)
    {
        Rect column = root.Column(gap: 4f).At(Spot.Middle);
        step.priceText = column.PriceButton(Currencies.ANIMAL_TOKENS, 0, width: 250f);
        step.priceText.currency.PictureId("currency_sprite");
        step.purchaseButton = step.priceText.button;
        step.CanPurchaseCurrentSubstep.Add(() => step.purchaseButton.SetObstacle(null));
        step.CantPurchaseCurrentSubstep.Add(() => step.purchaseButton.SetObstacle(Shortages.Describe(Currencies.ANIMAL_TOKENS)));

        Rect row = column.Row(gap: 8f);
        // The view calls this whenever it needs another dot, since steps differ in their number of
        // parts. Loading finished progress shows the tick at once, while a fresh purchase lets it
        // pop in.
        step.makePoint = () =>
        {
            Image dot = row.Image("dot").Sized(DOT_SIZE, DOT_SIZE);
            Image tick = dot.Image("tick").Fill(-6f).PopsIn().Hidden();
            MissionPoint point = dot.With<MissionPoint>();
            point.OnMissionCompleted.Add(tick.Show);
            point.OnMissionIncomplete.Add(tick.Hide);
            point.OnMissionProgress.Add(tick.PopIn);
            return point;
        };
    }
}
