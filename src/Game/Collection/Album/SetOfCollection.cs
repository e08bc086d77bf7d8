namespace Kestrane.Ombrix;

/// <summary>
/// A set in the album: its rarest card, and the number of the player's cards. It plays the animations for new and full sets, and opens the set's
/// cards.
/// </summary>
public sealed class SetOfCollection : Component, IShowsPictures
{
    [SceneData] internal Image rim = null!, paper = null!, picture = null!, tick = null!;
    [SceneData] internal Label name = null!, count = null!;
    [SceneData] internal fillAnimation bar = null!;
    [SceneData] internal Badge badge = null!;
    [SceneData] internal Button? setOfCollectionButton;
    [SceneData] internal float completeAnimationTime = 1.5f, unlockingAnimationTime = 0.6f;

    /// <summary>True until the set is rendered: presses are ignored until then.</summary>
    [SceneData] internal bool setIsLock = true;

    /// <summary>The animations of a full set and of a set with its first card, then the looks of an incomplete and of a complete set.</summary>
    public readonly SceneEvent OnSetComplete = new(), OnSetUnlock = new(), ResetSetState = new(), SetCompleted = new();

    private IReadOnlyList<IReadOnlyDictionary<string, object?>> cards = [];
    private int size;
    private bool isClicked;

    public Action? OnClickOnSet { get; set; }
    public bool IsActive { get; set; }

    public string setId { get; private set; } = "";

    public override void Created()
    {
        base.Created();
        setOfCollectionButton?.OnClick.Add(Click);
    }

    /// <summary>Hides the badge if the player has opened the set since the badge was shown.</summary>
    public override void Enabled()
    {
        base.Enabled();
        if (isClicked)
            badge.Hide();
        isClicked = false;
    }

    /// <summary>Completes when the set's picture is loaded.</summary>
    public async Task RenderSet(IReadOnlyDictionary<string, object?> setData)
    {
        (setId, name.Text) = (setData.Text("id"), setData.Text("name"));
        cards = setData.Records("cards");
        bar.capacity = size = setData.Number("totalCardCount");
        paper.Picture = Host.Assets.GetPicture("page" + setData.FindDye());
        picture.Picture = Host.Assets.FindPicture(setData.FindPicture()) ?? picture.Picture;
        await this.ShowPictures(PicturePlaces.ImagesOf(setData));
        (IsActive, setIsLock) = (true, false);
    }

    /// <summary>Completes when the set's animations have ended.</summary>
    public async Task RenderProgress(IReadOnlyDictionary<string, object?> setData)
    {
        int score = setData.Number("cardsCount");
        if (setData.Is("isNewCompleted"))
        {
            ApplyScore(score);
            await SetComleted();
        }
        else if (setData.Is("isNewUnlocked"))
        {
            await SetUnlock();
            ApplyScore(score);
        }
        else
            ShowProgress(setData);
    }

    /// <summary>Leaves out the animations, which wait until the player is on the page.</summary>
    public void ShowProgress(IReadOnlyDictionary<string, object?> setData)
    {
        (setData.Is("isCompleted") ? SetCompleted : ResetSetState).Raise();
        ApplyScore(setData.Number("cardsCount"));
    }

    /// <summary>Empties the set when the player begins the album again.</summary>
    public Task ResetSetToZero()
    {
        ResetSetState.Raise();
        Count(0);
        badge.Hide();
        return Task.CompletedTask;
    }

    public void SetInteractable(bool isInteractable)
    {
        if (setOfCollectionButton.Exists())
            setOfCollectionButton.IsInteractable = isInteractable;
    }

    private Task SetComleted() => Play(OnSetComplete, completeAnimationTime);

    private Task SetUnlock() => Play(OnSetUnlock, unlockingAnimationTime);

    private Task Play(SceneEvent motion, float seconds)
    {
        motion.Raise();
        return Clock.GameDelay(seconds, UntilDestroyed);
    }

    private void ApplyScore(int score)
    {
        Count(score);
        int newCards = cards.Count(card => card.Is("isNew"));
        if (newCards > 0)
            badge.Show(newCards);
        else
            badge.Hide();
    }

    private void Count(int score)
    {
        bar.FillTo(score);
        count.Text = $"{score}/{size}";
    }

    private void Click()
    {
        if (setIsLock)
            return;

        isClicked = true;
        OnClickOnSet?.Invoke();
    }
}
