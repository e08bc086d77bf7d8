namespace Kestrane.Engine;

/// <summary>Pages side by side, each as large as the pager. A swipe, or a call, goes from one to the next.</summary>
public sealed class Pager : Component
{
    /// <summary>In units a second: a flick that is faster turns the page, however short it was.</summary>
    private const float FLICK = 400f;

    private readonly List<Rect> pages = [];

    private readonly List<int> shown = [];

    public ScrollView ScrollView { get; private set; } = null!;
    public int Page { get; private set; }

    /// <summary>The page shown first, without an animation.</summary>
    public int StartingPage
    {
        get;
        set
        {
            field = Page = value;
            ScrollView.Content.AnchoredPosition = Place;
        }
    }

    /// <summary>Raised with the new page as soon as it is chosen, before the content has arrived there.</summary>
    public SceneEvent<int> OnPageChange { get; } = new();

    /// <summary>The content's position at which <see cref="Page"/> is in view.</summary>
    internal Vector2 Place => new(-shown.IndexOf(Page) * Rect.Size.X, 0f);

    /// <summary>Adds a page after the others. A hidden page has a number, but takes no room.</summary>
    public Rect AddPage(bool isShown = true)
    {
        Rect page = ScrollView.Content.Add<Rect>($"Page {pages.Count}");
        page.SceneObject.SetActive(isShown);
        if (isShown)
            shown.Add(pages.Count);
        if (shown.Count == 1)
            Page = shown[0];

        pages.Add(page);

        // In fractions of the content, so that the pages go with the size of the window by themselves.
        ScrollView.Content.Stretch(Vector2.Zero, new Vector2(shown.Count, 1f), Vector2.Zero, Vector2.Zero);
        float width = 1f / shown.Count;
        for (int i = 0; i < shown.Count; i++)
            pages[shown[i]].Stretch(new Vector2(i * width, 0f), new Vector2((i + 1) * width, 1f), Vector2.Zero, Vector2.Zero);

        return page;
    }

    /// <summary>Raises <see cref="OnPageChange"/> before it returns. A page that doesn't exist, or isn't shown, is ignored.</summary>
    public void ChangePage(int page)
    {
        if (!shown.Contains(page))
            return;

        Page = page;
        OnPageChange.Raise(page);
    }

    /// <summary>Gliding to the chosen page goes on while the scroll view is disabled, else the pager would stop between two pages.</summary>
    public override void LateUpdate(float deltaTime)
    {
        if (!ScrollView.IsEnabled)
            ScrollView.Glide();
    }

    internal void SetScrollView(ScrollView view)
    {
        ScrollView = view;
        view.Pager = this;
    }

    /// <summary>Moves by that many pages, to the right or, if negative, to the left; stops at the first and the last one.</summary>
    internal void Turn(int by)
    {
        int place = shown.IndexOf(Page) + by;
        if (place >= 0 && place < shown.Count)
            ChangePage(shown[place]);
    }

    /// <summary>After a swipe: the page that shows most, or the one to which a flick leads.</summary>
    internal void ChooseNearest(float speed)
    {
        float at = -ScrollView.Content.AnchoredPosition.X / MathF.Max(Rect.Size.X, 1f);
        float way = speed < -FLICK ? MathF.Ceiling(at) : speed > FLICK ? MathF.Floor(at) : MathF.Round(at);
        int place = shown.IndexOf(Page);
        int nearest = Math.Clamp((int)way, Math.Max(0, place - 1), Math.Min(shown.Count - 1, place + 1));
        if (nearest != place)
            ChangePage(shown[nearest]);
    }
}
