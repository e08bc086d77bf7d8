namespace Kestrane.Ombrix;

/// <summary>A popup with a picture, a few words, and a button that closes it.</summary>
internal abstract class NoteLayout(string title, string ribbon, string picture, string text, string answer, ButtonStyle? style = null)
    : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon(title, ribbon);
        AddPicture(panel, popup);
        popup.bodyTextHolder = panel.Words(text);
        popup.actionButton = panel.MainButton(answer, style ?? Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }

    /// <summary>The server can replace the picture.</summary>
    protected virtual void AddPicture(Rect panel, PopUp popup) => panel.Hero(picture);
}
