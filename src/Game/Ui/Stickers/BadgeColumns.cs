namespace Kestrane.Ombrix;

/// <summary>
/// Keeps the badges at both edges from lying on each other: whoever finds their place taken moves down to the next free one, and back when it is
/// free again. A column with many badges is drawn smaller, so that it never covers the build button below it.
/// </summary>
internal sealed class BadgeColumns : Component
{
    /// <summary>The height of what the player builds with, at the lower end of the board.</summary>
    private const float CONTROLS = 470f;

    private readonly List<Entry> badges = [], waiting = [];
    private readonly HashSet<Place> taken = [];

    /// <summary>Those that are added first keep their places.</summary>
    public void Add(Component badge, Place place) => badges.Add(new Entry(badge, place));

    public override void LateUpdate(float deltaTime)
    {
        base.LateUpdate(deltaTime);
        taken.Clear();
        waiting.Clear();

        // Offers have a column of their own, which can't go around other badges.
        foreach (Entry entry in badges)
        {
            Place next = entry.Home;
            for (int left = (entry.Badge as StickerContainer)?.CountShown() ?? 0; left > 0; left--, next = next.Below)
                taken.Add(next);
        }

        foreach (Entry entry in badges)
        {
            if (entry.Badge is StickerContainer || !entry.Badge.SceneObject.IsActive)
                continue;
            if (taken.Add(entry.Home))
                entry.Place = entry.Home;
            else
                waiting.Add(entry);
        }

        foreach (Entry entry in waiting)
        {
            Place next = entry.Home;
            while (!taken.Add(next))
                next = next.Below;
            entry.Place = next;
        }

        Fit(Spot.TopLeft);
        Fit(Spot.TopRight);
    }

    private void Fit(Spot side)
    {
        (float top, float end) = (float.PositiveInfinity, 0f);
        foreach (Place place in taken)
        {
            if (place.Spot == side)
                (top, end) = (MathF.Min(top, place.Y), MathF.Max(end, place.Y + Place.STEP));
        }

        float scale = MathF.Min(1f, (Rect.Size.Y - CONTROLS - top) / (end - top));
        foreach (Entry entry in badges)
        {
            if (entry.Home.Spot == side && entry.Badge.SceneObject.IsActive)
                entry.Show(top, scale);
        }
    }

    private sealed class Entry(Component badge, Place home)
    {
        private (float Y, float Scale) shown = (home.Y, 1f);

        public Component Badge { get; } = badge;
        public Place Home { get; } = home;
        public Place Place { get; set; } = home;

        /// <param name="top">The upper end of the column, which stays where it is.</param>
        public void Show(float top, float scale)
        {
            (float Y, float Scale) next = (top + (Place.Y - top) * scale, scale);
            if (next == shown)
                return;

            shown = next;
            Badge.At(Home.Spot, Home.X, next.Y).SetScale(scale);
        }
    }
}
