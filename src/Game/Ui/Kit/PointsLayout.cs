namespace Kestrane.Ombrix;

/// <summary>Explains something in a few points. The text of the first can be changed each time the popup opens.</summary>
internal abstract class PointsLayout(string title, string ribbon, string answer, params (string Picture, string Text)[] points) : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon(title, ribbon);
        foreach ((string picture, string text) in points)
        {
            panel.Point(picture, text, out _, out TextHolder words);
            popup.bodyTextHolder ??= words;
        }

        popup.actionButton = panel.MainButton(answer, Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}
