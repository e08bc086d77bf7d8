using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Opens the album's page and its sets.</summary>
public sealed partial class AlbumTab
{
    private Popups Popups => frame.Router.popUps;
    private MenuTabs Tabs => frame.Router.menuTabs;

    private async Task OnMenuTabSelected(MenuTab selected)
    {
        // The game itself has led the player there.
        if (onAlbumPage && selected == tab)
            return;

        onAlbumPage = selected == tab;
        if (!onAlbumPage || !albums.IsAvailable())
        {
            tooltip?.Cancel();
            return;
        }

        // A chase may have begun since the last popups, and its cards count already.
        if (chases.ShowEntryPopup())
            chases.QueueTutorial();
        MidChaseTutorialType type = chases.IsTutorialQueued ? chases.GetTutorialType() : MidChaseTutorialType.None;
        if (type != MidChaseTutorialType.None)
            Tabs.SetInteractable(false);
        SetAlbumInteractable(false);

        // A player who has opened the album needs no popup to announce it.
        SeasonalAlbums album = albums.Event!;
        frame.Preferences.SetFeatureAsSeen(albums.LiveopsID, album.UninqueId);
        try
        {
            await RenderCollection("tab_select");
            if (!frame.Preferences.HasSeenFeature(InfoPopupKey, album.UninqueId))
            {
                frame.Preferences.SetFeatureAsSeen(InfoPopupKey, album.UninqueId);
                await ShowInfo();
            }
            if (type != MidChaseTutorialType.None)
                await IntroduceChase(type);
        }
        finally
        {
            SetAlbumInteractable(true);
            Tabs.SetInteractable(true);
        }
        TryShowMidChaseTooltip();
    }

    private async Task IntroduceChase(MidChaseTutorialType type)
    {
        await (chases.IsEventJustUnlocked ? page.PlayMidChaseUnlockingAnimation() : page.PlayMidChaseActivatingAnimation());
        if (type == MidChaseTutorialType.Tutorial)
            await page.ShowMidChasePointingHand();
        chases.EndTutorial();
        UpdateChaseBadge();
        await RenderCollection("");
    }

    /// <summary>Explains the chase to players with a full album, who may wonder about the additional sets.</summary>
    private void TryShowMidChaseTooltip()
    {
        if (!cards.IsAllSetsCompleted() || !albums.AllowUserToReCompleteAlbum() || !chases.IsEventActive
            || !(chases.IsProgressAllowed || chases.IsMidChaseComplete()))
            return;

        tooltip = new CancellationTokenSource();
        page.ShowMidChaseTooltip(tooltip.Token);
    }

    private void LeaveTab(MenuTab? previous)
    {
        if (previous == tab)
            analytics.SendEvent("world_close", ("sets_status", analytics.GetSetsStatus()));
    }

    /// <summary>Opens the album's page without the events and animations of a visit.</summary>
    private void SilentTransitionToCollectionPage()
    {
        if (onAlbumPage)
            return;

        onAlbumPage = true;
        Tabs.SetInteractable(true);
        tab.Select(dummyClick: true);
    }

    /// <summary>A later album may open at a higher level. The player is then led to it again.</summary>
    public void ResetSawCollectionUnlockCondition()
    {
        if (frame.Preferences.GetInt(SAW_COLLECTION_UNLOCK_ID, NOT_SEEN) != NOT_SEEN)
            frame.Preferences.SetInt(SAW_COLLECTION_UNLOCK_ID, NOT_SEEN);
    }

    /// <summary>Leads the player to the album once, after the popups of the level at which it opens.</summary>
    private async Task CheckUnlockCollection(EventType eventType)
    {
        if (eventType != EventType.LevelAchieved || !albums.IsAvailable() || map.IsUnlockBarActive
            || frame.Player.GetLevel() != StartingLevelAvailable || frame.Preferences.GetInt(SAW_COLLECTION_UNLOCK_ID, NOT_SEEN) != NOT_SEEN)
            return;

        frame.UiEvents.AddBlocker(this);
        try
        {
            frame.Preferences.SetInt(SAW_COLLECTION_UNLOCK_ID, 1);
            Tabs.SetInteractable(true);
            tab.Select(dummyClick: true);
            if (albums.IsDuringPreRelease())
                return;

            await page.ShowUnlocking();
            page.Lock(false);
            await RenderCollection("level_unlock");
        }
        finally
        {
            frame.UiEvents.RemoveBlocker(this);
        }
    }

    private async Task ShowInfo()
    {
        if (albums.Event is not { } album)
            return;

        try
        {
            analytics.SendEvent("album_info_popup_opened");
            await Popups.Show<PopUp>(INFO_POPUP_KEY, popup =>
            {
                popup.WhileOpen(popup.bodyTextHolder!.textEl.OnLink, _ => links.ShowCardOdds(frame.Client, Popups));
                return popup.Render(album.DynamicImages, null, null, timer: null);
            });
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            LiveopsEventHandler.SendErrorEvent("open_seasonal_album_info_popup_error", albums.LiveopsID, failure.Message);
        }
    }

    private void OnSetOfCollectionClicked(string setId)
    {
        Set set = cards.GetSetById(setId);
        analytics.SendEvent("collection_view_set_clicked", ("set", set));
        bool isOfChase = cards.IsMidChaseSet(setId);
        CardsView view = isOfChase ? page.midChaseCardsView : page.cardsView;
        RenderCardsView(set, view);
        if (isOfChase)
            page.ActivateMidChaseClickSet();
        else
            page.ActivateClickSet();
        navigation.OnPushNavigateable(view);
    }

    public void RenderCardsView(Set set) => RenderCardsView(set, page.cardsView);

    private void RenderCardsView(Set set, CardsView view) => view.Render(
        new Dictionary<string, object?>(set.ConvertToDictionary()) { ["dynamicImages"] = GetMergedSetsAssetsData().GetValueOrDefault(set.Id) },
        isPopup: false).Forget("Showing a set of cards");
}
