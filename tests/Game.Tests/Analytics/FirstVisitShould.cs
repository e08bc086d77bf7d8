using Kestrane.Stage;

namespace Kestrane.Tests.Analytics;

public sealed class FirstVisitShould
{
    /// <summary>The table with the duration of each phase of the start.</summary>
    private const string START_TIMES = "app_loading";

    private static readonly string[] told =
    [
        "action_taken", "attack_result", "attacked_item", "character_selected", "coins_reward", "consent_given", "ftue_part", "ftue_part_desc",
        "gdpr_popup_version", "guess_count", "item_id", "remaining_items", "result", "reward_CN", "reward_SH", "steal_result"
    ];

    /// <summary>The expected reports by table, in order within each.</summary>
    private const string REPORTS = """
        Attack/attack_start coins_reward=0 attack_result=0 attacked_item=
        Attack/attacked_item_clicked coins_reward=0 attack_result=0 attacked_item=island_1_item_1
        Attack/attack_end coins_reward=2400 attack_result=1 attacked_item=island_1_item_1
        ads/ad_was_loaded_and_cached
        ads/ad_was_loaded_and_cached
        ads/ad_was_loaded_and_cached
        ads/initial_ads_bids
        character/login_status
        character/character_clicked
        character/world_open
        character/character_selected
        character/character_selected
        character/world_close
        consents/ads_tracking_consent consent_given=True
        consents/privacy_policy_accepted gdpr_popup_version=2
        ftue/ftue_part_end ftue_part=1 ftue_part_desc=ftue_start
        ftue/ftue_part_end ftue_part=2 ftue_part_desc=character_selected character_selected=fox
        ftue/ftue_part_end ftue_part=3 ftue_part_desc=move_to_island_screen
        ftue/ftue_part_end ftue_part=4 ftue_part_desc=item_selected
        ftue/ftue_part_end ftue_part=5 ftue_part_desc=item_build_clicked
        ftue/ftue_part_end ftue_part=6 ftue_part_desc=item_selected
        ftue/ftue_part_end ftue_part=7 ftue_part_desc=item_build_clicked
        ftue/ftue_part_end ftue_part=8 ftue_part_desc=move_to_step_screen
        ftue/ftue_part_end ftue_part=9 ftue_part_desc=step_1_completed_sog
        ftue/ftue_part_end ftue_part=10 ftue_part_desc=step_2_completed_mog
        ftue/ftue_part_end ftue_part=11 ftue_part_desc=social_turn
        ftue/ftue_part_end ftue_part=12 ftue_part_desc=step_3_completed_Attack
        ftue/ftue_part_end ftue_part=13 ftue_part_desc=step_4_completed_shield
        ftue/ftue_part_end ftue_part=14 ftue_part_desc=social_turn
        ftue/ftue_part_end ftue_part=15 ftue_part_desc=social_turn
        ftue/ftue_part_end ftue_part=16 ftue_part_desc=social_turn
        ftue/ftue_part_end ftue_part=17 ftue_part_desc=social_turn
        ftue/ftue_part_end ftue_part=18 ftue_part_desc=step_5_completed_Steal
        ftue/ftue_part_end ftue_part=19 ftue_part_desc=step_6_completed_pog
        ftue/ftue_part_end ftue_part=20 ftue_part_desc=ftue_claim_reward
        island/new_island_loaded remaining_items=5
        island/island_tab_selected remaining_items=5
        island/item_selected remaining_items=5 item_id=island_1_item_1
        island/build_clicked remaining_items=5 item_id=island_1_item_1
        island/Item_build_reward_granted remaining_items=4 item_id=island_1_item_1
        island/item_completed item_id=island_1_item_1 remaining_items=4
        island/item_selected remaining_items=4 item_id=island_1_item_2
        island/build_clicked remaining_items=4 item_id=island_1_item_2
        island/Item_build_reward_granted remaining_items=3 item_id=island_1_item_2
        island/item_completed item_id=island_1_item_2 remaining_items=3
        login/privacy_policy_consent_popup_opened
        login/get_nakama_account_completed
        login/render_login
        login/guest_clicked
        login/privacy_policy_consent_popup_clicked action_taken=accept
        login/scene_loading_completed
        quality/socket_requested
        quality/socket_connected
        steal/steal_guess guess_count=1
        steal/steal_guess guess_count=2
        steal/steal_guess guess_count=3
        steal/steal_guess guess_count=4 steal_result=JackPot
        steps/game_tab_selected
        steps/step result=Single Gold reward_CN=300
        steps/step result=Pile Of Gold reward_CN=800
        steps/step result=Attack attack_result=1
        steps/step result=Shield reward_SH=1
        steps/step result=Steal steal_result=JackPot
        steps/step result=Pack Of Gold reward_CN=2000
        user_create/user_created
        """;

    /// <summary>Every report also reaches the server, with the player's id and progress.</summary>
    [Fact]
    public void BeReported()
    {
        using var player = new Newcomer(secondsToThink: 0.5f, goodBridges: 10);
        while (player.IsInTutorial)
            player.Act();

        Report[] sent = [.. player.Game.Reports];
        IEnumerable<string> lines = sent.Where(report => report.Table != START_TIMES)
            .OrderBy(report => report.Table, StringComparer.Ordinal).Select(report => report.Write(told));
        Assert.Equal(REPORTS, string.Join('\n', lines));

        Report[] received = [];
        player.Game.RunUntil(() =>
        {
            received = [.. player.Server.Reports];
            return !sent.ExceptBy(received.Select(report => report["event_unique_id"]), report => report["event_unique_id"]).Any();
        });
        Report last = received.Last(report => report.Name == "step");
        Assert.Equal((player.Game.Player.GetPlayFabId(), "1"), (last["user_id"], last["island"]));
    }
}
