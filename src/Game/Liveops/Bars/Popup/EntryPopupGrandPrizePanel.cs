/*
 * Draws an event's grand prize, then switches between the regular header and the phase's, skipping
 * parts that the scene lacks.
 */
using System.Globalization;

namespace Kestrane.Ombrix;

public sealed class EntryPopupGrandPrizePanel : Component
{
    [SceneData] internal PrizePanel? prizePanel;
    [SceneData] internal Component? regularHeader, phaseHeader;
    [SceneData] internal Label? phaseProgressText;
    [SceneData] internal string phaseTextFormat = "";

    public async Task Render(IReadOnlyDictionary<string, object?>? prizes, bool showPhase, int phaseIndex)
    {
        // Null prizes leave the earlier ones drawn.
        if (prizePanel.Exists() && prizes != null)
            await prizePanel.Render(prizes);

        regularHeader?.SceneObject.SetActive(!showPhase);
        phaseHeader?.SceneObject.SetActive(showPhase);
        // The number is shown as given: with "Prize of part {0}", 3 becomes "Prize of part 3";
        // with an empty format, "3".
        if (showPhase && phaseProgressText.Exists())
            phaseProgressText.Text = string.Format(CultureInfo.InvariantCulture, phaseTextFormat.Length == 0 ? "{0}" : phaseTextFormat, phaseIndex);
    }

    public void SetActive(bool active) => SceneObject.SetActive(active);
}
