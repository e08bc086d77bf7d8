/*
 * Builds the popup around a TradingItemContainer and hands it the list, the row layout and the
 * buttons it controls. The container later fills the list and raises the events for presses.
 */
namespace Kestrane.Ombrix;

/// <summary>The list of friends to send a card to, or to ask for one.</summary>
[Asset("tradingPopup")]
internal sealed class TradingLayout : PopupLayout<PopUp>
{
    private const float HEIGHT = 1020f;

    protected override float Width => 1000f;

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Your friends", "ribbonMedium");
        Rect place = panel.Area().Sized(872f, HEIGHT);
        TradingItemContainer friends = place.With<TradingItemContainer>();
        friends.infiniteScroll = place.List(gap: 16f).Fill();
        SoftEdges.AddTo(friends.infiniteScroll.ScrollView);
        friends.itemLayout = new TradingItemLayout();
        // The popup's own close button is shared with the container, which blocks it for a moment
        // after a press on a row.
        friends.closeButton = popup.close;
        // Hidden until the container's Render finds that the player isn't logged in to Facebook.
        friends.facebookConnectButton = panel.SmallButton("Connect an account", Look.Blue, 460f).Hidden();

        Rect nobody = place.Column(gap: 24f).At(Spot.Middle).Hidden();
        nobody.Hero("friends", 300f);
        nobody.Text("Nobody here yet. Invite your friends, and swap what you have twice!", Look.Body).Sized(700f);
        friends.inviteButton = nobody.MainButton("Invite a friend", Look.Green);
        friends.ShowsWhenEmpty(nobody);
    }
}
