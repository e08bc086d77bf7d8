namespace Kestrane.Ombrix;

/// <summary>The player has come to the spring.</summary>
[Asset("trailCompletePopup")]
internal sealed class TrailCompleteLayout : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("The spring!", "ribbonTrail");
        panel.Hero("lotus");
        panel.Text("You went all the way up the river.", Look.Body);
        panel.MainButton("Hooray!", Look.Green).OnClick.Add(popup.Close);
    }
}
