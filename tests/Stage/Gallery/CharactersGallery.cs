/*
 * Builds the characters' page with the top panel, menu button and tabs around it, and hands the
 * page, the tabs and the chosen case to CharactersMoment, which renders and plays it. Derived
 * classes choose the animal shown, a locked one to press, and the steps bought, where -1 means no
 * challenge.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The characters' page, with one of them selected.</summary>
internal abstract class CharactersGallery(string shown, int boughtSteps = -1, string asked = "") : CanvasLayout<CharactersMoment>
{
    protected override void Build(Rect root, CharactersMoment moment)
    {
        (moment.shown, moment.boughtSteps, moment.asked) = (shown, boughtSteps, asked);
        Pager pages = root.Fill().Pages().Hidden();
        moment.page = root.Area().Fill(new(Bottom: MenuTabsLayout.HEIGHT)).Add(new CharacterSelectionLayout());
        root.Add(new TopPanelLayout()).At(Spot.TopLeft, 32f, 32f);
        root.RoundButton(Look.Menu, MainMenuLayout.BUTTON_SIZE).At(Spot.TopRight, 24f, 28f);
        moment.menu = root.Add(new MenuTabsLayout(pages));
    }
}

[Asset("charactersRabbit", Label = "Gallery")]
internal sealed class RabbitOfCharacters() : CharactersGallery("rabbit");

[Asset("charactersFox", Label = "Gallery")]
internal sealed class FoxOfCharacters() : CharactersGallery("fox", asked: "panda");

[Asset("charactersChallenge", Label = "Gallery")]
internal sealed class ChallengeOfCharacters() : CharactersGallery("pig", boughtSteps: 1);

/// <summary>
/// With 3 of 4 steps bought, one more purchase completes the challenge.
/// </summary>
[Asset("charactersLastStep", Label = "Gallery")]
internal sealed class LastStepOfCharacters() : CharactersGallery("pig", boughtSteps: 3);
