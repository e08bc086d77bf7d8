using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The bar on the album's page: one point for each new card, and prizes at its milestones.</summary>
internal sealed class AlbumBar(
    EventFrame frame, CardsCollection cards, SeasonalAlbumsManager albums, AlbumTab tab, CollectionAnalyticsHelper analytics)
{
    private const string POINTS = "AlbumCards";

    private GaeBarHandler? handler;
    private int score;
    private bool isFilling;

    /// <summary>Starts the bar with the number of different cards that the player has.</summary>
    public void Begin()
    {
        End();
        SeasonalAlbums album = albums.Event!;
        score = cards.GetNumberOfUniqueCollectedCards();
        var points = new MissionHandler(album.Gae, score);
        points.Init();

        GaeBarHandler bar = handler = frame.Bars.Create(
            new BarOwner(
                POINTS, album.Id, album.DynamicImages, album.TimerTextColor, album.StartingLevelAvailable, "A prize for your cards!"),
            points, tab.GaeBar);
        Show(bar);
        bar.OnMilestoneCompleted += (mission, reached) => analytics.SendEvent(
            "milestone_completed", ("bar_length", mission.goal),
            ("current_milestone", mission.milestones?.FindIndex(milestone => milestone.goal == reached) ?? -1));
        bar.OnMiletoneRewardCollected += prizes => analytics.SendEvent(
            "milestone_reward_collected", ("reward", Describe(prizes)),
            ("bar_length", bar.GetCurrentMissionGoal()), ("current_milestone", FindMilestone(bar)));
    }

    public void End()
    {
        handler?.Dispose();
        handler = null;
    }

    /// <summary>
    /// Adds the cards that the player has got since the last call. Completes when the player has the prizes of the milestones reached.
    /// </summary>
    public async Task Fill()
    {
        if (isFilling)
            return;

        isFilling = true;
        try
        {
            while (handler is { } bar && cards.GetNumberOfUniqueCollectedCards() - score is > 0 and var more)
            {
                bool wasFull = albums.Event!.Gae.IsFull(score);
                score += more;
                if (wasFull)
                    continue;

                analytics.SendEvent(
                    "album_bar_point_collected", ("bar_length", bar.GetCurrentMissionGoal()),
                    ("current_milestone", FindMilestone(bar)));
                await bar.GrantGae(renewBar: true, more, skipInvalidPrizes: true, showGaeEffect: false);
                if (handler == bar && albums.Event!.Gae.IsFull(score))
                    Show(bar);
            }
        }
        finally
        {
            isFilling = false;
        }
    }

    private int FindMilestone(GaeBarHandler bar) => albums.GetNextMilestoneIndex(bar.GetCurrentScore(), bar.GetCurrentMissionIndex());

    /// <summary>A full bar stays full until the player begins the album again.</summary>
    private void Show(GaeBarHandler bar)
    {
        int goal = bar.GetCurrentMissionGoal();
        tab.GaeBar.Render(
            bar.FillGaeDataForGaeBar(), albums.Event!.Gae.IsFull(score) ? goal : bar.GetCurrentScore(), timer: null,
            isReloaded: true, isWithDelay: true, isLock: false)
            .Forget("Showing the album's bar");
    }

    private Dictionary<string, string> Describe(IReadOnlyList<CatalogItem> prizes) => PrizeManager.CreatePrizeAnalyticsDict(
        PrizeManager.CreatePrizesDictionary(prizes, frame.Player.GetLevel(), albums.Event!.VcMultipliersId, setValue: true, includeGiftPrizes: false),
        includeGiftPrizes: false);
}
