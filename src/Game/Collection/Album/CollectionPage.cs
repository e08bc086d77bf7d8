using System.Collections;
using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>
/// The album's tab: all sets, what they bring, and the time that is left. It shows what it is given and says what was pressed; what
/// happens is decided elsewhere.
/// </summary>
public sealed class CollectionPage : Interactable, IShowsPictures
{
    private const string BANNER_KEY = "is_banner", SEASONAL = "seasonal", MID_CHASE = "mid_chase";

    [SceneData] internal CardsView cardsView = null!, midChaseCardsView = null!;
    [SceneData] internal Button infoButton = null!, reCompleteButton = null!;
    [SceneData] internal StickerContainer stickerContainer = null!, bannerStickerContainer = null!;
    [SceneData] internal CollectionTopPanel collectionTopPanel = null!;
    [SceneData] internal SeasonalSetsHolder seasonalSetsHolder = null!;
    [SceneData] internal MidChaseSetsHolder midChaseSetsHolder = null!;
    [SceneData] internal ScrollView scroller = null!;

    /// <summary>All that is scrolled.</summary>
    [SceneData] internal Rect album = null!;

    /// <summary>Until the album begins.</summary>
    [SceneData] internal Timer timeLeftCounter = null!;
    [SceneData] internal Component midChaseTooltipHolder = null!;

    /// <summary>Whole seconds.</summary>
    [SceneData] internal float midChaseTooltipShowDuration = 3f, midChaseTooltipHideDuration = 1f;

    /// <summary>Until new sets show what is new about them.</summary>
    [SceneData] internal float waitTilEnterPageAnimations = 0.5f;

    /// <summary>How things stand with the album. One that is completed goes on, until it begins anew.</summary>
    public readonly SceneEvent UnavailableEvent = new(), EventWillStartSoon = new(), Available = new();
    public readonly SceneEvent Completed = new(), CompletedLast = new(), EventHasRecentlyFinished = new();
    public readonly SceneEvent OnClickOnSet = new(), OnClickOnMidChaseSet = new(), NoBadgeToRender = new();
    public readonly SceneEvent OnShowMidChaseTooltip = new(), OnHideMidChaseTooltip = new();

    /// <summary>With the set's id: the player wants to see it; it begins to show that it is full, or that it has its first card.</summary>
    public event Action<string>? OnSetClickAction, OnSetCompleteAction, OnSetUnlockAction;
    public event Action? OnOpenInfoPopupClick, OnOpenMidChaseInfoPopupClick, OnOpenRecompletePopupClick, OnPreReleaseTimeEnded;

    /// <summary>The offer's id, its sticker, and whether it is locked.</summary>
    public event Action<string, Sticker, bool>? OnStickerClicked;

    public GaeBar GaeBar => collectionTopPanel.GaeBar;

    /// <summary>The island with which the album opens.</summary>
    public int UnlockLevel { get; set; }

    public override void Created()
    {
        base.Created();
        infoButton.OnClick.Add(() => OnOpenInfoPopupClick.Raise());
        reCompleteButton.OnClick.Add(() => OnOpenRecompletePopupClick.Raise());
        foreach (StickerContainer container in (StickerContainer[])[stickerContainer, bannerStickerContainer])
            container.OnStickerClick += (id, sticker, isLocked) => OnStickerClicked?.Invoke(id, sticker, isLocked);
        timeLeftCounter.OnTimerFinish.Add(() => OnPreReleaseTimeEnded.Raise());
        foreach (BaseSetsHolder holder in (BaseSetsHolder[])[seasonalSetsHolder, midChaseSetsHolder])
        {
            holder.OnSetCompleteAction += id => OnSetCompleteAction.Raise(id);
            holder.OnSetUnlockAction += id => OnSetUnlockAction.Raise(id);
        }

        midChaseSetsHolder.OnInfoClickedAction = () =>
        {
            scroller.Position = Vector2.One;
            OnOpenMidChaseInfoPopupClick.Raise();
        };
        foreach (CardsView view in (CardsView[])[cardsView, midChaseCardsView])
            LieOverMenu(view.Rect);
    }

    /// <summary>Ends when all pictures are there.</summary>
    public async Task Render(CollectionPageData data)
    {
        var sets = GroupSetsByType(data.CollectionData);
        var images = data.CollectionData.GetValueOrDefault("dynamicImages") as IDictionary;
        bool areNew = sets[MID_CHASE].Count > 0 && !midChaseSetsHolder.HasSets || sets[SEASONAL].Count > 0 && !seasonalSetsHolder.HasSets;

        List<Task> drawing = [
            .. midChaseSetsHolder.RenderSets(sets[MID_CHASE], images, ClickOnSet, data.MidChaseData),
            .. seasonalSetsHolder.RenderSets(sets[SEASONAL], images, ClickOnSet)];
        drawing.Add(this.ShowPictures(data.AlbumDynamicImages));
        await Task.WhenAll(drawing);
        FillPage();

        collectionTopPanel.Render(endTime: null, data.AlbumCompletePrizes).Forget("Showing the album's prize");
        if (areNew)
            EnterPage(data.CollectionData).Forget("Entering the album");
    }

    /// <summary>Ends when the player has seen all that is new about the sets.</summary>
    public async Task EnterPage(IReadOnlyDictionary<string, object?> collectionData)
    {
        var sets = GroupSetsByType(collectionData);
        await Clock.GameDelay(waitTilEnterPageAnimations, UntilDestroyed);
        await Task.WhenAll(seasonalSetsHolder.OnEnterPage(sets[SEASONAL]), midChaseSetsHolder.OnEnterPage(sets[MID_CHASE]));
    }

    /// <param name="endTime">Local time.</param>
    public void RenderCollectionPage(DateTime endTime, IReadOnlyDictionary<string, object?> prizes) =>
        collectionTopPanel.Render(endTime, prizes).Forget("Showing the album's time");

    /// <summary>There is no album now.</summary>
    public void RenderNotActive(IReadOnlyList<Dictionary<string, object?>>? dynamicImages)
    {
        midChaseSetsHolder.Hide();
        this.ShowPictures(dynamicImages).Forget("Showing the album's pictures");
    }

    /// <param name="endTime">Local time at which the album begins.</param>
    public void RenderPreReleaseTimer(DateTime endTime) => timeLeftCounter.StartTimer(endTime);

    /// <summary>All of it is collected once more.</summary>
    public void ReCompleteAlbum(IReadOnlyDictionary<string, object?> albumCompletePrizes)
    {
        Available.Raise();
        collectionTopPanel.Reset(albumCompletePrizes);
        seasonalSetsHolder.ResetSetsToZero().Forget("Emptying the album");
    }

    /// <param name="openPackPopups">By the offers' ids: their stickers stay until these are closed.</param>
    public void RenderStickers(IReadOnlyList<Dictionary<string, object?>> list, IReadOnlyDictionary<string, PopUp> openPackPopups)
    {
        var offers = list.ToLookup(offer => offer.Is(BANNER_KEY));
        if (offers[true].FirstOrDefault() is { } first)
        {
            bannerStickerContainer.Render([.. offers[true]], openPackPopups);
            bannerStickerContainer.FindStickerItem(Convert.ToString(first["id"], CultureInfo.InvariantCulture)!)!.Transform.SiblingIndex = 0;
        }
        else
            NoBadgeToRender.Raise();
        stickerContainer.Render([.. offers[false]], openPackPopups);
        FillPage();
    }

    public Sticker? FindStickerItem(string id) => stickerContainer.FindStickerItem(id) ?? bannerStickerContainer.FindStickerItem(id);

    public void TriggerInteractable(bool isInteractable)
    {
        stickerContainer.TriggerInteractable(isInteractable);
        bannerStickerContainer.TriggerInteractable(isInteractable);
    }

    public override void SetInteractable(bool isInteractable)
    {
        scroller.IsEnabled = isInteractable;
        seasonalSetsHolder.SetInteractable(isInteractable);
        midChaseSetsHolder.SetInteractable(isInteractable);
    }

    public void ActivateClickSet() => OnClickOnSet.Raise();

    public void ActivateMidChaseClickSet() => OnClickOnMidChaseSet.Raise();

    /// <summary>A set that is open can't get any fuller.</summary>
    public void OnAlbumTimerEnded()
    {
        if (cardsView.SceneObject.IsActiveInScene)
            cardsView.OnBackButtonClick.Raise();
    }

    public Task PlayMidChaseActivatingAnimation() => midChaseSetsHolder.PlayActivating();
    public Task PlayMidChaseUnlockingAnimation() => midChaseSetsHolder.PlayUnlocking();
    public Task PlayMidChaseCompletingAnimation() => midChaseSetsHolder.PlayCompleting();
    public Task ShowMidChasePointingHand() => midChaseSetsHolder.PlayPointingHand();

    /// <param name="token">The player has gone elsewhere.</param>
    public void ShowMidChaseTooltip(CancellationToken token) => ShowTooltip(token).Forget("Explaining a chase");

    private async Task ShowTooltip(CancellationToken token)
    {
        midChaseTooltipHolder.Show();
        try
        {
            OnShowMidChaseTooltip.Raise();
            await Clock.Delay(MathF.Truncate(midChaseTooltipShowDuration), token);
            OnHideMidChaseTooltip.Raise();
            await Clock.Delay(MathF.Truncate(midChaseTooltipHideDuration), token);
        }
        catch (OperationCanceledException)
        {
        }
        finally
        {
            if (midChaseTooltipHolder.Exists())
                midChaseTooltipHolder.Hide();
        }
    }

    /// <summary>What is less high than the page stands in its middle.</summary>
    private void FillPage()
    {
        album.Sized();
        album.Sized(height: MathF.Max(album.Size.Y, scroller.Rect.Size.Y));
    }

    private void ClickOnSet(string id) => OnSetClickAction.Raise(id);

    /// <summary>In the order of the numbers in their ids.</summary>
    private static Dictionary<string, List<IReadOnlyDictionary<string, object?>>> GroupSetsByType(
        IReadOnlyDictionary<string, object?> collectionData)
    {
        IEnumerable all = (collectionData.GetValueOrDefault("sets") as IDictionary)?.Values ?? Array.Empty<object>();
        var sets = all.OfType<IReadOnlyDictionary<string, object?>>().ToLookup(set => set.GetValueOrDefault("setType") as string ?? SEASONAL);
        return ((string[])[SEASONAL, MID_CHASE]).ToDictionary(type => type, type => sets[type].OrderBy(FindNumber).ToList());
    }

    /// <summary>Those without one come first.</summary>
    private static long FindNumber(IReadOnlyDictionary<string, object?> set) =>
        long.TryParse(string.Concat(set.Text("id").Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture, out long number) ? number : 0;

    /// <summary>Over the menu too, but below whatever pops up.</summary>
    private void LieOverMenu(Rect view)
    {
        Rect above = Rect;
        while (above.Parent is Rect parent && parent.SceneObject.Get<Router>() == null)
            above = parent;
        view.SetParent(above, keepWorldPose: false);
        view.Fill();
    }
}
