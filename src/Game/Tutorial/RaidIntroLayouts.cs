/*
 * Lays out the popups shown before a first attack or steal, with the subclasses supplying just the
 * strings and the base class the whole arrangement. The action button closes the popup, which
 * matters because the usual close button is turned off.
 */
namespace Kestrane.Ombrix;

/// <summary>Introduces a kind of raid that is new to the player.</summary>
internal abstract class RaidIntroLayout(string title, string ribbon, string picture, string words) : PopupLayout<PopUp>
{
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
internal sealed class AttackIntroLayout() : RaidIntroLayout("Pumpkin time!", "ribbonRaid", "pumpkin", "Splash Otto's tent!");

[Asset("tutorialStealPopup")]
internal sealed class StealIntroLayout() : RaidIntroLayout("Shhh!", "ribbonSteal", "chestGold", "Mina sleeps. Tiptoe to her chests!");
