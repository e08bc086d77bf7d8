/*
 * Builds the popup that offers a new version; its text is empty until popup.text is set.
 */
namespace Kestrane.Ombrix;

[Asset("updateAppPopup")]
internal sealed class UpdateAppLayout : PopupLayout<DynamicPopup>
{
    protected override void Build(Rect panel, DynamicPopup popup)
    {
        panel.Ribbon("New version");
        panel.Hero("gift");
        popup.text = panel.Text("", Look.Body);
        popup.confirmButton = panel.MainButton("Update", Look.Green);
    }
}
