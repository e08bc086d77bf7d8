namespace Kestrane.Ombrix;

/// <summary>Turns a label, or the first place where it contains a given phrase, into a link.</summary>
public sealed class TextLinker : Component
{
    [SceneData] internal Label label = null!;
    [SceneData] internal string _linkText = "";
    [SceneData] internal bool _linkWholeText, _underlineLink;
    [SceneData] internal string _linkAddress = "";

    public readonly SceneEvent<string> OnRedirect = new();

    public override void Started()
    {
        base.Started();
        ApplyLinkToText();
        label.OnLink.Add(() => OnRedirect.Raise(_linkAddress));
    }

    private void ApplyLinkToText()
    {
        string text = label.Text;
        int start = _linkWholeText ? 0 : text.IndexOf(_linkText, StringComparison.Ordinal);
        int length = _linkWholeText ? text.Length : _linkText.Length;
        if (start >= 0 && length > 0)
            label.Text = text[..start] + WrapWithLinkTag(text.Substring(start, length)) + text[(start + length)..];
    }

    private string WrapWithLinkTag(string input) =>
        _underlineLink ? $"<link=\"custom\"><u>{input}</u></link>" : $"<link=\"custom\">{input}</link>";
}
