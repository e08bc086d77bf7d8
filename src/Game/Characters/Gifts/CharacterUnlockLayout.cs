namespace Kestrane.Ombrix;

[Asset("characterUnlockPopup")]
internal sealed class CharacterUnlockLayout : PopupLayout<CharacterUnlockPopup>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, CharacterUnlockPopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("A new friend!", "ribbonAnimal");
        Image face = panel.Hero("fox");
        popup.characterTab = face.With<Card>();
        popup.characterTab.image = face;
        popup.characterTab.txt = panel.Words();
        popup.characterTab.txt.template = "{0} would like to build with you.";

        popup.select = panel.MainButton("Come along!", Look.Orange).Breathes();
        popup.close = popup.next = panel.SmallButton("Later", Look.Grey);
        popup.OnCharacterSelcetion.Add(popup.Close);
        panel.With<Animator>().State("Joy", 0.3f).At(0.3f, () => face.SmallJoy());
    }
}
