/*
 * Lays out the popups that introduce attacks, steals and unlocks. The base class builds the
 * ribbon, picture, text and button from the four strings that each subclass passes to its
 * constructor, so a new introduction needs only those and an asset key.
 */
namespace Kestrane.Ombrix;

/// <summary>Introduces something that is new to the player.</summary>
internal abstract class IntroLayout(string title, string ribbon, string picture, string words) : PopupLayout<PopUp>
{
    /// <summary>
    /// With this off, the action button is the way out that the layout offers, so Build must
    /// connect it to Close.
    /// </summary>
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon(title, ribbon);
        panel.Hero(picture);
        panel.Text(words, Look.Strong with { Size = 48f });
        popup.actionButton = panel.MainButton("Let's go!", Look.Orange).Breathes();
        popup.actionButton.OnClick.Add(popup.Close);
    }
}

[Asset("tutorialAttackPopup")]
internal sealed class AttackIntroLayout() : IntroLayout("Pumpkin time!", "ribbonRaid", "pumpkin", "Splash Otto's tent!");

[Asset("tutorialStealPopup")]
internal sealed class StealIntroLayout() : IntroLayout("Shhh!", "ribbonSteal", "chestGold", "Mina sleeps. Tiptoe to her chests!");

[Asset("tutorialUnlocksPopup")]
internal sealed class UnlocksIntroLayout()
    : IntroLayout("Gifts ahead!", "ribbon", "gift", "Each building fills the bar over our island. Once it's full, something new opens!");
