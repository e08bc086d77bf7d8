namespace Kestrane.Ombrix;

/// <summary>The reel of a pillar. It spins, and stops on the outcome that was decided before.</summary>
public sealed class Slot : Component
{
    [SceneData] internal List<SlotItem> slotItem = [];

    /// <summary>The pictures that pass by during a spin, in this order.</summary>
    [SceneData] internal List<Image> images = [];
    [SceneData] internal Image chosenImages = null!;

    /// <summary>The picture next to the result.</summary>
    [SceneData] internal Image imageUnder = null!;

    /// <summary>Effects that events can add to a spin, by name.</summary>
    [SceneData] internal Dictionary<string, Particles> fxs = [];

    public readonly SceneEvent OnSpin = new(), OnSlotStop = new(), OnSlotStopSlow = new(), OnFinish = new();

    /// <summary>Raised when the character collects the result.</summary>
    public readonly SceneEvent OnCollect = new();

    /// <summary>Raised with the amount when the character collects a result that has one.</summary>
    public readonly SceneEvent<long> OnCollectAmount = new();

    private SlotItem? item;

    /// <summary>The running spin, which can be resumed.</summary>
    private IEnumerator<Wait>? spin;

    public bool IsSpinning => spin != null;

    public bool IsEmpty => string.IsNullOrEmpty(item?.id);

    /// <summary>Resumes a spin that was interrupted while the pillar was hidden, because the turn waits for its end.</summary>
    public override void Enabled()
    {
        base.Enabled();
        if (spin != null)
            StartRoutine(spin);
    }

    /// <param name="omitIds">Outcomes that aren't shown because they can't be won now.</param>
    /// <param name="time">Seconds until the reel stops.</param>
    /// <param name="slowSpeedRatio">The probability of a slow end, from 0 to 1.</param>
    /// <param name="openFx">The names of the effects for this spin.</param>
    public void Render(
        string id, IReadOnlyCollection<string> omitIds, float time, float slowSpeedRatio, IReadOnlyCollection<string> openFx)
    {
        foreach (string name in openFx)
            fxs.GetValueOrDefault(name)?.Play();

        // For an outcome that this version doesn't know, the first picture is shown.
        SlotItem chosen = slotItem.Find(known => known.id == id) ?? slotItem[0];
        item = chosen;
        chosenImages.Picture = chosen.Shown;

        SlotItem[] others = [.. slotItem.Where(other => !omitIds.Contains(other.id))];
        Luck.Shuffle(others);
        for (int i = 0; i < images.Count && others.Length > 0; i++)
            images[i].Picture = others[i % others.Length].Shown;

        imageUnder.Picture = Array.Find(others, other => other != chosen)?.Shown;
        StopRoutines();
        spin = Spin(chosen, time, slowSpeedRatio);
        StartRoutine(spin);
    }

    /// <summary>Shows other pictures in the place of outcomes that can't be won any more. The result of the last spin stays.</summary>
    public void Omit(IReadOnlyCollection<string> omitIds)
    {
        Picture?[] possible = [.. slotItem.Where(other => !omitIds.Contains(other.id)).Select(other => other.Shown)];
        var unseen = new Queue<Picture?>(possible.Except(images.Select(image => image.Picture)));
        foreach (Image image in images.Where(image => !possible.Contains(image.Picture)))
            image.Picture = unseen.TryDequeue(out Picture? other) ? other : possible[0];
    }

    /// <summary>Sets an event's picture for an outcome, from the next spin on; null restores the usual one. Unknown outcomes are added.</summary>
    public void SetLiveopsItemImages(string id, Picture? picture)
    {
        SlotItem? item = slotItem.Find(known => known.id == id);
        if (item == null && picture != null)
        {
            SlotItem other = slotItem[0];
            item = new() { id = id, delayTimeToContinue = other.delayTimeToContinue, slowDelayTimeToContinue = other.slowDelayTimeToContinue };
            slotItem.Add(item);
        }

        item?.eventSprite = picture;
    }

    public void Collect(long amount)
    {
        if (item == null)
            return;

        item.OnCollect.Raise();
        OnCollect.Raise();
        if (amount > 0)
            OnCollectAmount.Raise(amount);
    }

    private IEnumerator<Wait> Spin(SlotItem chosen, float time, float slowSpeedRatio)
    {
        OnSpin.Raise();
        yield return Wait.Seconds(time);
        chosen.OnStop.Raise();
        if (Luck.NextSingle() < slowSpeedRatio)
        {
            OnSlotStopSlow.Raise();
            yield return Wait.Seconds(chosen.slowDelayTimeToContinue);
        }
        else
        {
            OnSlotStop.Raise();
            yield return Wait.Seconds(chosen.delayTimeToContinue);
        }

        spin = null;
        OnFinish.Raise();
    }
}
