/*
 * Shows one news entry in a row that is reused: Render fills it or hides it, and keeps the entry
 * in a field. The button handlers are added once and read that field when clicked, so they act on
 * the entry shown last. Clicks leave the row as events, which the News popup passes on.
 */
using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A news entry, with the face of the player it is about.</summary>
public sealed class NewsRow : Component, ISocialAvatarTapHandler
{
    private const int MAX_DIGITS = 3;

    [SceneData] internal Card avatarCard = null!;
    [SceneData] internal Button avatarButton = null!, revenge = null!;
    [SceneData] internal Label playerName = null!, message = null!, time = null!;
    [SceneData] internal Image icon = null!;

    /// <summary>The index is the news type.</summary>
    [SceneData] internal IReadOnlyList<Picture> icons = [];

    public readonly SceneEvent<bool> onNewItem = new();
    public readonly SceneEvent<NewsItem> OnRevenge = new();

    private NewsItem shown = new();

    public event Action<Dictionary<string, object?>>? onAvatarTapped;

    public override void Created()
    {
        base.Created();
        avatarButton.OnClick.Add(() => onAvatarTapped.Raise(AvatarTap.Describe(avatarCard, shown.player_name, shown.avatar, null)));
        revenge.OnClick.Add(TakeRevenge);
    }

    /// <param name="news">Null hides the row. News of an unknown type get the first text, and no icon.</param>
    public void Render(NewsItem? news, IReadOnlyDictionary<int, string> templates)
    {
        SceneObject.SetActive(news != null);
        if (news == null)
            return;

        shown = news;
        playerName.Text = Label.Escape(news.player_name);
        // Only a type without a template falls back to that of type 0, so type 7 reads like a
        // blocked attack. A template that is an empty text is kept.
        message.Text = EvaluateTemplate(templates.GetValueOrDefault(news.type) ?? templates.GetValueOrDefault(0, ""), news.player_name, news.amount);
        time.Text = EvaluateTime(news.time);
        // The range check keeps an unknown type from throwing here.
        icon.Picture = news.type >= 0 && news.type < icons.Count ? icons[news.type] : null;
        // A new friend is no target, and without an id there is no opponent to set. This also
        // brings back a button that TakeRevenge has hidden.
        revenge.SceneObject.SetActive(news is { type: not NewsItem.BEFRIENDED, player_id.Length: > 0, can_be_raided: true });
        avatarCard.ShowFace(news.avatar);
        // Raised for read news too, so that the mark of the row's previous entry goes away.
        onNewItem.Raise(!news.is_read);
    }

    /// <summary>
    /// A template with broken braces or a placeholder such as {2} makes Format throw. It is then
    /// shown as it is, and the other rows still get filled.
    /// </summary>
    private static string EvaluateTemplate(string template, string name, long amount)
    {
        try
        {
            return string.Format(
                CultureInfo.InvariantCulture, template, Label.Escape(name), Conversion.FormatNumber(amount, NumberFormat.Billion, MAX_DIGITS));
        }
        catch (FormatException)
        {
            return template;
        }
    }

    /// <summary>
    /// A time that can't be read gives an empty text.
    /// </summary>
    private string EvaluateTime(string text) =>
        Dates.FindServerDate(text) is { } at ? Ages.Write(Clock.Provider.GetUtcNow().UtcDateTime - at) : "";

    private void TakeRevenge()
    {
        // With the button hidden, the same row can't be chosen again before the next Render.
        revenge.Hide();
        message.Text = "Your next raid goes there!";
        OnRevenge.Raise(shown);
    }
}
