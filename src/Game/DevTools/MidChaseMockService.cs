/*
 * Builds the chase event as JSON from properties that tools can change, and puts it into the
 * caller's dictionary of events. CreateMidChaseLiveops is the way in: it writes the chase and then
 * marks the album, if the dictionary has one. Describe puts together the configuration, the
 * schedule and the art. A changed property has no effect on events already written, only on the
 * next call.
 */
using static Kestrane.Currencies;

namespace Kestrane.Tolvik;

/// <summary>
/// Simulates the server's data about the chase, for tools that have no server. The chase runs on the day on which this object was created. The game
/// itself never uses it.
/// </summary>
public sealed class MidChaseMockService(TimeProvider clock)
{
    private const string CHASE = "MidChase", ALBUM = "SeasonalAlbums", FOLDER = "seasonal_albums/mid_chase";
    private const uint BACKUP_COINS = 10_000;

    /// <summary>
    /// The order matters: Describe picks the pictures by position, so the first set uses those of
    /// set 2 and the second those of set 3.
    /// </summary>
    private static readonly (string Id, string Code, uint Amount)[] sets = [("mc_set_1", COINS, 100_000), ("mc_set_2", STEPS, 250)];

    /// <summary>
    /// Ids with their file names, to which Describe adds the folder and ".png". Two ids can share a
    /// file, as the locked and the completed panel do.
    /// </summary>
    private static readonly (string Id, string Picture)[] pictures =
    [
        ("bg_panel", "bg_panel"), ("bg_panel_completed", "bg_panel_completed"), ("bg_panel_locked", "bg_panel_completed"), ("info", "info_panel"),
        ("badge_locked", "badge_locked_20"), ("badge_unlocked", "badge_activated_20"), ("key_frame", "key_frame"), ("key_icon", "key_icon"),
        ("title_main", "title"), ("title_sub", "title_sub"), ("timer_bg", "timer_bg"), ("lock_closed", "lock"), ("lock_open", "lock_open"),
        ("tooltip_without_progress", "tooltip_without_progress"), ("tooltip_with_progress", "tooltip_with_progress"),
        ("mid_chase_tab", "tab_icon"), ("entry_popup", "bg"), ("collectable_sprite", "mc_card_a2b"),
    ];

    /// <summary>When false, no chase is added to the running events.</summary>
    public bool MocksActive { get; set; }

    /// <summary>The player has completed the chase, which has raised the prize for the whole album.</summary>
    public bool IsMidChaseAppliedToAlbum { get; set; }
    public int LevelLock { get; set; } = 1;
    public int LevelAvailable { get; set; } = 15;
    /// <summary>
    /// Sent for coins, gems and steps alike, whether or not the chase counts as applied to the
    /// album.
    /// </summary>
    public float MultiplierValue { get; set; } = 2f;
    /// <summary>
    /// Midnight in UTC. The clock is read when the object is created, so the dates don't move on if
    /// it lives past the day.
    /// </summary>
    public DateTime StartTime { get; set; } = clock.GetUtcNow().UtcDateTime.Date;
    /// <summary>
    /// One second before the next midnight, at 23:59:59 of the first day. Changing StartTime
    /// doesn't move it.
    /// </summary>
    public DateTime ActiveEndTime { get; set; } = clock.GetUtcNow().UtcDateTime.Date.AddDays(1).AddSeconds(-1);
    /// <summary>
    /// 23:59:59 of the following day, so clients have the chase for one more day after its active
    /// time.
    /// </summary>
    public DateTime ClientEndTime { get; set; } = clock.GetUtcNow().UtcDateTime.Date.AddDays(2).AddSeconds(-1);
    public bool TutorialCompleted { get; set; } = true;

    /// <summary>Adds the chase to the running events, and its effect to the album.</summary>
    public void CreateMidChaseLiveops(Dictionary<string, UserLiveopEvent> events)
    {
        if (!MocksActive)
            return;

        // Replaces a chase from an earlier call, so calling this again with the same dictionary is
        // possible.
        events[CHASE] = new UserLiveopEvent
        {
            id = CHASE,
            status = 1,
            server_time = Dates.WriteServerDate(clock.GetUtcNow()),
            active_event = Json.Write(Describe()),
            custom_data = Json.Write(new MidChaseCustomData { tutorial_completed = TutorialCompleted }),
        };
        // The album must be in the dictionary before this call, or it isn't marked. Its custom
        // data is replaced as a whole, also when the chase isn't applied.
        if (events.TryGetValue(ALBUM, out UserLiveopEvent? album))
            album.custom_data = Json.Write(new SeasonalAlbumsCustomData { midchase_applied = IsMidChaseAppliedToAlbum });
    }

    /// <summary>
    /// Prizes and pictures are both keyed by the ids in sets, so a set added there gets both. It
    /// also needs a picture folder with the next number.
    /// </summary>
    private EventStructure<MidChaseConfig> Describe() => new()
    {
        config = new MidChaseConfig
        {
            id = "MID_CHASE_EVENT_01",
            parent_album_id = "seasonal_album_mock_01",
            starting_level_lock = LevelLock,
            starting_level_available = LevelAvailable,
            vcmultipliers_id = "test_id",
            album_multiplier = MultiplierValue,
            album_multiplier_currencies = [COINS, GEMS, STEPS],
            set_prizes = sets.ToDictionary(set => set.Id, set => new SeasonalAlbumsPrize
            {
                prize_bundle = Prize(set.Code, set.Amount),
                backup_prize_bundle = Prize(COINS, BACKUP_COINS),
            }),
            sets_data = sets.Index().ToDictionary(set => set.Item.Id, set => MakeSet(set.Index + 2)),
        },
        schedule = new EventSchedule
        {
            start_time = Dates.WriteServerDate(StartTime),
            client_active_end_time = Dates.WriteServerDate(ActiveEndTime),
            client_end_time = Dates.WriteServerDate(ClientEndTime),
        },
        art = new EventArt { id = "mid_chase_art_01", images = [.. pictures.Select(image => Image(image.Id, $"{FOLDER}/{image.Picture}.png"))] },
    };

    /// <param name="look">The number of the set whose pictures are used.</param>
    private static SetData MakeSet(int look) => new()
    {
        images =
        [
            Image("set_ribbon", $"{FOLDER}/sets/set_{look}/ribbon_set.png"),
            Image("card_back", $"{FOLDER}/card_back.png"),
            Image("card_ribbon", $"{FOLDER}/sets/set_{look}/ribbon_card.png"),
            Image("set_image", $"{FOLDER}/sets/set_{look}/set_{look}.png"),
            Image("set_bg_image", look == 2 ? "Seasonal_Albums/mid_chase/bg_panel_completed.png" : "Seasonal_Albums/mid_chase/bg_panel.png"),
            Image("card_duplicate_icon", $"{FOLDER}/duplicates.png"),
        ],
    };

    private static PrizeBundle Prize(string code, uint amount) => new() { bundle_id = "", virtual_currencies = new() { [code] = amount } };

    /// <summary>
    /// The url stays empty, so the address alone leads to the picture.
    /// </summary>
    private static Dictionary<string, object?> Image(string id, string address) =>
        new() { ["id"] = id, ["image_url"] = "", ["image_address"] = address };
}
