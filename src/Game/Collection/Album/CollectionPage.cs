using System.Collections;
using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The album's tab: all sets, their prizes, and the time left. It only shows and reports; <see cref="Tarnhold.AlbumTab"/> decides.</summary>
public sealed class CollectionPage : Interactable, IShowsPictures
{
    private const string BANNER_KEY = "is_banner", SEASONAL = "seasonal", MID_CHASE = "mid_chase";

    [SceneData] internal CardsView cardsView = null!, midChaseCardsView = null!;
    [SceneData] internal Button infoButton = null!, reCompleteButton = null!;

    /// <summary>Leads back to a joker that the player has kept.</summary>
    [SceneData] internal Button jokerButton = null!;
    [SceneData] internal StickerContainer stickerContainer = null!, bannerStickerContainer = null!;
    [SceneData] internal CollectionTopPanel collectionTopPanel = null!;
    [SceneData] internal SeasonalSetsHolder seasonalSetsHolder = null!;
    [SceneData] internal MidChaseSetsHolder midChaseSetsHolder = null!;
    [SceneData] internal ScrollView scroller = null!;

    /// <summary>The scrolled content.</summary>
    [SceneData] internal Rect album = null!;

    /// <summary>Counts down to the start of the album.</summary>
    [SceneData] internal Timer timeLeftCounter = null!;
    [SceneData] internal Component midChaseTooltipHolder = null!;

    /// <summary>Durations in whole seconds.</summary>
    [SceneData] internal float midChaseTooltipShowDuration = 3f, midChaseTooltipHideDuration = 1f;

    /// <summary>Seconds before new sets start their animations.</summary>
    [SceneData] internal float waitTilEnterPageAnimations = 0.5f;

    /// <summary>The album's state. A completed album stays open until the player begins it again.</summary>
    public readonly SceneEvent UnavailableEvent = new(), EventWillStartSoon = new(), Available = new();
    public readonly SceneEvent Completed = new(), CompletedLast = new(), EventHasRecentlyFinished = new();
    public readonly SceneEvent OnClickOnSet = new(), OnClickOnMidChaseSet = new(), NoBadgeToRender = new();
    public readonly SceneEvent OnShowMidChaseTooltip = new(), OnHideMidChaseTooltip = new();

    /// <summary>
    /// Raised with the set's id when the player opens the set, and when the animation of a full set, or of a set with its first card, starts.
    /// </summary>
    public event Action<string>? OnSetClickAction, OnSetCompleteAction, OnSetUnlockAction;
    public event Action? OnOpenInfoPopupClick, OnOpenMidChaseInfoPopupClick, OnOpenRecompletePopupClick, OnPreReleaseTimeEnded, OnJokerClick;

    /// <summary>The offer's id, its sticker, and whether it is locked.</summary>
    public event Action<string, Sticker, bool>? OnStickerClicked;

    public GaeBar GaeBar => collectionTopPanel.GaeBar;

    public int UnlockLevel { get; set; }

    public override void Created()
    {
        base.Created();
        infoButton.OnClick.Add(() => OnOpenInfoPopupClick.Raise());
        reCompleteButton.OnClick.Add(() => OnOpenRecompletePopupClick.Raise());
        jokerButton.OnClick.Add(() =>
        {
            // A locked button would turn grey each time that the page is busy for a moment.
            if (scroller.IsEnabled)
                OnJokerClick.Raise();
        });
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

    /// <summary>Completes when all pictures are loaded.</summary>
    public async Task Render(CollectionPageData data)
    {
        var sets = GroupSetsByType(data.CollectionData);
        var images = data.CollectionData.GetValueOrDefault("dynamicImages") as IDictionary;
        List<Task> drawing = [
            .. midChaseSetsHolder.RenderSets(sets[MID_CHASE], images, ClickOnSet, data.MidChaseData),
            .. seasonalSetsHolder.RenderSets(sets[SEASONAL], images, ClickOnSet)];
        drawing.Add(this.ShowPictures(data.AlbumDynamicImages));
        await Task.WhenAll(drawing);
        FillPage();

        collectionTopPanel.Render(endTime: null, data.AlbumCompletePrizes).Forget("Showing the album's prize");
    }

    /// <summary>Completes when all animations for new and full sets have ended.</summary>
    public async Task EnterPage(IReadOnlyDictionary<string, object?> collectionData)
    {
        var sets = GroupSetsByType(collectionData);
        await Clock.GameDelay(waitTilEnterPageAnimations, UntilDestroyed);
        await Task.WhenAll(seasonalSetsHolder.OnEnterPage(sets[SEASONAL]), midChaseSetsHolder.OnEnterPage(sets[MID_CHASE]));
    }

    /// <param name="endTime">Local time.</param>
    public void RenderCollectionPage(DateTime endTime, IReadOnlyDictionary<string, object?> prizes, string timeColor = "")
    {
        collectionTopPanel.timeLeftTimer.Color = WebColors.Read(timeColor);
        collectionTopPanel.Render(endTime, prizes).Forget("Showing the album's time");
    }

    /// <param name="isThere">The player has a joker.</param>
    public void ShowJoker(bool isThere)
    {
        jokerButton.SceneObject.SetActive(isThere);
        FillPage();
    }

    /// <summary>Shows the page without an album.</summary>
    public void RenderNotActive(IReadOnlyList<Dictionary<string, object?>>? dynamicImages)
    {
        midChaseSetsHolder.Hide();
        this.ShowPictures(dynamicImages).Forget("Showing the album's pictures");
    }

    /// <param name="endTime">Local time at which the album begins.</param>
    public void RenderPreReleaseTimer(DateTime endTime) => timeLeftCounter.StartTimer(endTime);

    /// <summary>Shows the album after the player has begun it again.</summary>
    public void ReCompleteAlbum(IReadOnlyDictionary<string, object?> albumCompletePrizes)
    {
        Available.Raise();
        collectionTopPanel.Reset(albumCompletePrizes);
        seasonalSetsHolder.ResetSetsToZero().Forget("Emptying the album");
    }

    /// <param name="openPackPopups">By offer id. An offer's sticker stays until its popup is closed.</param>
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

    /// <summary>Closes an open set, because no more cards can be added to it.</summary>
    public void OnAlbumTimerEnded()
    {
        if (cardsView.SceneObject.IsActiveInScene)
            cardsView.OnBackButtonClick.Raise();
    }

    public Task PlayMidChaseActivatingAnimation() => midChaseSetsHolder.PlayActivating();
    public Task PlayMidChaseUnlockingAnimation() => midChaseSetsHolder.PlayUnlocking();
    public Task PlayMidChaseCompletingAnimation() => midChaseSetsHolder.PlayCompleting();
    public Task ShowMidChasePointingHand() => midChaseSetsHolder.PlayPointingHand();

    /// <param name="token">Cancelled when the player leaves the page.</param>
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

    /// <summary>Makes the album at least as high as the page, so that a short one is centred.</summary>
    private void FillPage()
    {
        album.Sized();
        album.Sized(height: MathF.Max(album.Size.Y, scroller.Rect.Size.Y));
    }

    private void ClickOnSet(string id) => OnSetClickAction.Raise(id);

    /// <summary>Returns the sets of each type, sorted by the numbers in their ids.</summary>
    private static Dictionary<string, List<IReadOnlyDictionary<string, object?>>> GroupSetsByType(
        IReadOnlyDictionary<string, object?> collectionData)
    {
        IEnumerable all = (collectionData.GetValueOrDefault("sets") as IDictionary)?.Values ?? Array.Empty<object>();
        var sets = all.OfType<IReadOnlyDictionary<string, object?>>().ToLookup(set => set.GetValueOrDefault("setType") as string ?? SEASONAL);
        return ((string[])[SEASONAL, MID_CHASE]).ToDictionary(type => type, type => sets[type].OrderBy(FindNumber).ToList());
    }

    /// <summary>0 for an id without a number.</summary>
    private static long FindNumber(IReadOnlyDictionary<string, object?> set) =>
        long.TryParse(string.Concat(set.Text("id").Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture, out long number) ? number : 0;

    /// <summary>Puts the page above the main menu, but below popups.</summary>
    private void LieOverMenu(Rect view)
    {
        Rect above = Rect;
        while (above.Parent is Rect parent && parent.SceneObject.Get<Router>() == null)
            above = parent;
        view.SetParent(above, keepWorldPose: false);
        view.Fill();
    }
}
