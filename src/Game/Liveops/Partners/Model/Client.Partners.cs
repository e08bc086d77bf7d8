/*
 * Asks the server for possible partners, and sends and answers partnership requests. Each call
 * runs inside Report, with its own failure name and the run's id as details. A null reply to the
 * fetch becomes an empty list.
 */
namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Fetches the friends with whom the player isn't building yet.</summary>
    public Task<List<OtherPlayerInfo>> GetPotentialPartners(string liveopsId) => Report(
        "GetPotentialPartners_failed",
        async () => (Json.Read<List<Dictionary<string, object?>>>(await AskProcedure("GetPotentialPartners", new { liveopsID = liveopsId })) ?? [])
            .ConvertAll(friend => new OtherPlayerInfo(friend)),
        details: $" | liveopsId: {liveopsId}");

    /// <summary>
    /// The anonymous object takes the name partnerUserId from the parameter, so renaming the
    /// parameter would change the request's field.
    /// </summary>
    public Task SendPartnershipRequest(string liveopsId, string partnerUserId) => Report(
        "SendPartnershipRequest_failed",
        () => CallProcedure("SendPartnershipRequest", new { liveopsID = liveopsId, partnerUserId }, CallKind.Attempt),
        details: $" | liveopsId: {liveopsId}");

    public Task RespondToPartnershipRequest(string liveopsId, string partnerUserId, bool acceptRequest) => Report(
        "RespondToPartnershipRequest_failed",
        () => CallProcedure("RespondToPartnershipRequest", new { liveopsID = liveopsId, partnerUserId, acceptRequest }, CallKind.Attempt),
        details: $" | liveopsId: {liveopsId}, acceptRequest: {acceptRequest}");
}
