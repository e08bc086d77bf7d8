/*
 * Adds a glow and a tick to the usual card. PreviousCardEnableHighlight raises one of two events
 * on the card, and both end in Mark, which switches the highlight.
 */
namespace Kestrane.Ombrix;

/// <summary>A card that can be picked. The picked one is highlighted and has a tick.</summary>
internal sealed class CardItemSelectableLayout(float width) : CardItemLayout<CardItemSelectable>(width)
{
    private const float NEARER = 1.09f, SECONDS = 0.12f, GLOW = 90f, TICK_SIZE = 76f;

    protected override void Build(Rect root, CardItemSelectable item)
    {
        // Created before the card, so that it lies behind it; the tick is created afterwards and
        // lies in front.
        Image light = root.Image("glow").Fill(-GLOW).Hidden();
        (light.IgnoresPresses, light.Color) = (true, Look.Gold);
        base.Build(root, item);
        Image tick = root.Image("tick").Sized(TICK_SIZE, TICK_SIZE).At(Spot.BottomRight, -10f, -10f).PopsIn().Hidden();
        item.OnPreviousCardSelectedCard.Add(() => Mark(isPicked: true));
        item.OnDeselected.Add(() => Mark(isPicked: false));

        void Mark(bool isPicked)
        {
            // The tick's visibility holds the state, so a repeated event doesn't restart the
            // scaling.
            if (tick.SceneObject.IsActive == isPicked)
                return;

            tick.SceneObject.SetActive(isPicked);
            light.SceneObject.SetActive(isPicked);
            item.card.Transform.ScaleTo(isPicked ? NEARER : 1f, SECONDS, Curve.OutBack);
        }
    }
}
