/*
 * Lays out the invitation and hands its prize panel and button to the popup, which LikeUsManager
 * finds by the Asset name.
 */
namespace Kestrane.Ombrix;

[Asset("likeus_popup")]
internal sealed class LikeUsLayout : PopupLayout<RewardClaimPopup>
{
    protected override void Build(Rect panel, RewardClaimPopup popup)
    {
        popup.allowNativeBackAction = true;
        panel.Ribbon("Do you like us?");
        panel.Hero("thumbsUp");
        panel.Text("Visit our page, and find a gift when you are back.", Look.Body);
        popup.prizepanel = panel.Prizes();
        popup.claim = panel.MainButton("Visit", Look.Blue);
        // Closes the popup on the same click that makes LikeUsManager open the page.
        popup.OnClaimClick.Add(popup.Close);
    }
}
