namespace Kestrane.Ombrix;

/// <summary>Explains why the player can't attack: no opponent was found, or nothing on the island stands.</summary>
internal abstract class AttackNoteLayout(string title, string picture, string text, string answer = "Next island") : PopupLayout<PopUp>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, PopUp popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon(title, "ribbonRaid");
        panel.Hero(picture, 300f);
        popup.bodyTextHolder = panel.Words(text);
        popup.close = panel.MainButton(answer, Look.Green);
    }
}

[Asset("IslandCompletePopup")]
internal sealed class IslandGoneLayout() : AttackNoteLayout(
    "Too late!", "island", "They have finished this island and sailed on. There are others.");

[Asset("ItemDestoryedPopup")]
internal sealed class ItemGoneLayout() : AttackNoteLayout(
    "Too late!", "boom", "Somebody was faster: this building is broken already. Pick another one.", "Look again");

[Asset("IslandDestroyedPopup")]
internal sealed class IslandInRuinsLayout() : AttackNoteLayout(
    "Too late!", "tools", "Nothing is left standing here. There are other islands.");

[Asset("emptyPopup")]
internal sealed class NotNowLayout() : AttackNoteLayout(
    "Not now", "tools", "Islands are left in peace while they are new, and for a while after a raid.", "OK");

[Asset("noUsersToRevengePopup")]
internal sealed class NobodyLayout() : AttackNoteLayout("All quiet", "dove", "", "OK");
