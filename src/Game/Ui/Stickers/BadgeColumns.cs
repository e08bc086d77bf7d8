namespace Kestrane.Ombrix;

/// <summary>
/// Keeps the badges at both edges from lying on each other: whoever finds their place taken moves down to the next free one, and back when it is
/// free again.
/// </summary>
internal sealed class BadgeColumns : Component
{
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
                entry.MoveTo(entry.Home);
            else
                waiting.Add(entry);
        }

        foreach (Entry entry in waiting)
        {
            Place next = entry.Home;
            while (!taken.Add(next))
                next = next.Below;
            entry.MoveTo(next);
        }
    }

    private sealed class Entry(Component badge, Place home)
    {
        private Place present = home;

        public Component Badge => badge;
        public Place Home { get; } = home;

        public void MoveTo(Place place)
        {
            if (place != present)
                badge.At(present = place);
        }
    }
}
