namespace Kestrane.Ombrix;

internal abstract class FriendsRevengeLayout(string title, string words) : PopupLayout<FriendsRevengePopup>
{
    public const float ROW_WIDTH = 800f;
    private const float GAP = 12f;

    /// <summary>The fewest rows for which the popup has space, and the most. A longer list scrolls.</summary>
    private const int LEAST = 2, MOST = 5;

    protected override void Build(Rect panel, FriendsRevengePopup popup)
    {
        panel.Ribbon(title, "ribbonRaid");
        panel.Text(words, Look.Body);
        ScrollView view = panel.Scroll();
        SoftEdges.AddTo(view);
        popup.makeRoom = rows => view.Sized(ROW_WIDTH, Math.Clamp(rows, LEAST, MOST) * (OpponentTabLayout.HEIGHT + GAP));
        popup.makeRoom(MOST);
        popup.parentTransform = view.Content.Column(gap: GAP);
        popup.opponentTab = new OpponentTabLayout();
    }
}

[Asset("friendsPopup")]
internal sealed class FriendsToAttackLayout() : FriendsRevengeLayout("Other islands", "They'll laugh about it. Later.");

[Asset("revengePopup")]
internal sealed class RevengeLayout() : FriendsRevengeLayout("Revenge", "They threw pumpkins at you. Your turn!");
