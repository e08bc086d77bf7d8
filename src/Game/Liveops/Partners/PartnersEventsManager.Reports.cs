using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

internal sealed partial class PartnersEventsManager
{
    /// <summary>Details that only exist while the player is at a house.</summary>
    private static readonly string[] inSceneOnly = ["current_bet", "is_autoplay_on", "partnership_id"];

    internal override void Send(string report, params IEnumerable<(string Key, object? Value)> details)
    {
        if (Event is not { } run)
            return;

        Reports.Send(Table, report,
        [
            .. run.ReportedDates, ("event_id", run.UninqueId), ("event_configuration", run.Id),
            ("active_partners", run.Scores.PartnerUserIds.Count), .. details,
        ]);
    }

    /// <summary>Reports an event with the progress of the house at which the player builds.</summary>
    /// <param name="milestoneLocation">The milestone in question; null for the next one.</param>
    internal void SendInMiniGame(string name, int? milestoneLocation = null, params IEnumerable<(string Key, object? Value)> details) =>
        Send(name, [.. scene.GetMiniGameState(milestoneLocation), .. details]);

    internal Dictionary<string, long> CountGrandPrize() =>
        Frame.Catalog.ItemRewardsForAnalytics(FindGrandPrize(), Event!.VCMultipliersId, Player.GetLevel(), 1);

    protected override void SendLoginStatus()
    {
        PartnershipScoresHandler scores = Event!.Scores;
        Dictionary<int, Dictionary<string, object?>> houses = scores.PartnerUserIds.Index().ToDictionary(
            partner => partner.Index,
            partner => scene.DescribePartnership(partner.Item).Where(entry => !inSceneOnly.Contains(entry.Key))
                .Append(("has_pending_update", scores.GetPendingUpdate(partner.Item) > 0)).ToDictionary());
        Send(
            "partners_login_status", ("all_partner_statuses", Json.Write(houses)),
            ("pending_partnership_invites", inbox.CountEntriesOfType(InboxData.PARTNERS_INBOX_TYPE, includeSeenEntries: true)));
    }
}
