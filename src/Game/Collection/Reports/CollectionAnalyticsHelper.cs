using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Card = Kestrane.Tolvik.Card;

namespace Kestrane.Tarnhold;

/// <summary>
/// Sends the album's analytics events, all to one table. Each contains the player's progress in the album, or in the chase if the event is about
/// that. Without an album, nothing is sent.
/// </summary>
public sealed class CollectionAnalyticsHelper(
    Player player, CardsCollection cards, SeasonalAlbumsManager albums, MidChaseManager chases, GameHost host) : IFeature
{
    private const string TABLE_NAME = "seasonal_albums", FRIENDS_COUNT = "friends_count", SET_ID = "set_id";

    public string AlbumsCompleted => player.GetStatisticForAnalytics("albums_completed");
    public List<SeasonalAlbumsPrize>? FinalReward => albums.Event?.CompletionPrize;

    private IEnumerable<Set> AllSets => cards.Sets.Values.Where(set => !CardsCollection.SPECIAL_SET_IDS.Contains(set.Id));

    /// <param name="details">
    /// A card or a set adds all of its data, and decides whether the event is about the chase. Numbers without a meaning are left out.
    /// </param>
    public void SendEvent(string eventName, params IEnumerable<(string Key, object? Value)> details) =>
        SendEvent(eventName, isMidChase: false, details);

    /// <summary>A failure to put the event together is reported and never thrown.</summary>
    /// <param name="isMidChase">True for an event about the chase, whatever the details contain.</param>
    public void SendEvent(string eventName, bool isMidChase, params IEnumerable<(string Key, object? Value)> details)
    {
        if (albums.Event is not { } album)
            return;

        try
        {
            Dictionary<string, string> own = Write(details);
            isMidChase |= cards.IsMidChaseSet(own.GetValueOrDefault(SET_ID, ""));
            if (isMidChase && chases.Event == null)
                return;

            Dictionary<string, string> report = isMidChase
                ? Describe(eventName, chases.Event!, chases.Event!.ActiveEndDate, Set.TYPE_MID_CHASE)
                : Describe(eventName, album, album.EndDate, Set.TYPE_SEASONAL);
            foreach ((string key, string value) in own)
                report.TryAdd(key, value);
            EventsManager.Instance.SendEvent(report);
        }
        catch (Exception failure)
        {
            Reports.Send(TABLE_NAME, eventName + "_failed", ("error", failure.Message));
            host.Report($"Putting the report {eventName} together", failure);
        }
    }

    /// <summary>Sends the event only the first time in each run of the album or the chase.</summary>
    /// <param name="marker">The preference that remembers it.</param>
    public void SendOnce(string eventName, string marker, bool isMidChase, params IEnumerable<(string Key, object? Value)> details)
    {
        if ((isMidChase ? chases.Event?.UninqueId : albums.Event?.UninqueId) is not { } run || host.Preferences.HasSeenFeature(marker, run))
            return;

        host.Preferences.SetFeatureAsSeen(marker, run);
        SendEvent(eventName, isMidChase, details);
    }

    /// <summary>A card was added, or a set completed.</summary>
    public void SendCardEvent(
        string eventName, Card? card, Set? set, RewardGainSource source, string? packId = null, string? offerId = null) => SendEvent(
        eventName, ("card", card), ("set", set is { Id: not CardsCollection.JOKER_SET } ? set : null),
        ("pack_id", string.IsNullOrEmpty(packId) ? null : packId), ("offer_id", offerId),
        ("source", source == RewardGainSource.None ? null : source));

    /// <summary>All sets, with the number of cards that the player has.</summary>
    public List<Dictionary<string, object>> GetSetsStatus() => [.. AllSets.Select(set => new Dictionary<string, object>
    {
        ["id"] = set.Id,
        ["count"] = set.CardsCount,
        ["capacity"] = set.TotalCardsCount
    })];

    /// <summary>All sets including the joker's, for the popup in which a joker is exchanged.</summary>
    public List<Dictionary<string, string>> GetCompletedSetsStatus() => [.. cards.Sets.Values.Select(set => new Dictionary<string, string>
    {
        ["id"] = set.Id,
        ["count"] = Write(set.CardsCount),
        ["is_completed"] = set.IsCompleted.ToString()
    })];

    private Dictionary<string, string> Describe<T>(string eventName, LiveopsEvent<T> run, DateTime end, string setType)
        where T : LiveopsEvent<T>, new()
    {
        Set[] sets = [.. AllSets.Where(set => set.SetType == setType)];
        var report = new Dictionary<string, string>
        {
            ["table"] = TABLE_NAME,
            ["event"] = eventName,
            ["event_id"] = run.UninqueId,
            ["event_start_timestamp"] = Dates.GetAnalyticsTimestamp(run.StartDate),
            ["event_end_timestamp"] = Dates.GetAnalyticsTimestamp(end),
            ["event_configuration"] = run.Id,
            ["album_num"] = Write(albums.CompletionCount),
            ["sets_amount"] = Write(sets.Length),
            ["sets_complete"] = Write(sets.Count(set => set.IsCompleted)),
            ["cards_collected_uniq"] = Write(sets.Sum(set => set.CardsCount)),
            ["cards_collected"] = Write(sets.Sum(set => set.Cards.Sum(card => card.Count))),
            ["bs"] = Write(player.GetBlueStars())
        };
        if (chases.Event is { } chase)
        {
            report["mid_chase_multiplier_reward"] = chase.MultiplierValue.ToString(CultureInfo.InvariantCulture);
            report["is_complete_mid_chase"] = chases.IsMidChaseComplete() ? "1" : "0";
        }
        return report;
    }

    /// <summary>Writes the details as texts. If a key occurs twice, the first value counts.</summary>
    private static Dictionary<string, string> Write(IEnumerable<(string Key, object? Value)> details)
    {
        var texts = new Dictionary<string, string>();
        foreach ((string key, object? value) in details)
        {
            IEnumerable<KeyValuePair<string, string>> written = value switch
            {
                null => [],
                Card card => card.GetDataEventProperties(),
                Set set => set.GetDataEventProperties(),
                string text => [new(key, text)],
                Enum name => [new(key, name.ToString())],
                int or long => Convert.ToInt64(value, CultureInfo.InvariantCulture) is var number && (number > 0 || key == FRIENDS_COUNT)
                    ? [new(key, Write(number))] : [],
                _ => [new(key, Json.Write(value))]
            };
            foreach ((string name, string text) in written)
                texts.TryAdd(name, text);
        }
        return texts;
    }

    private static string Write(long number) => number.ToString(CultureInfo.InvariantCulture);
}
