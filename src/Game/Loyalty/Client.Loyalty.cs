using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>The game server's calls for the loyalty program. Callers report failed logins and introductions.</summary>
public sealed partial class Client
{
    private const string ONBOARDING_COMPLETED_KEY = "onboarding_completed";

    /// <summary>Links the program's login, known by its handoff id, to the player's account.</summary>
    internal async Task<LoyaltyHandoffResponse> LoginToLoyalty(string authHandoffId) =>
        Json.Read<LoyaltyHandoffResponse>(await AskProcedure("LoginToLoyalty", new { authHandoffId }))
        ?? throw new JsonException("The login has no content.");

    /// <summary>Whether the player has been shown the program.</summary>
    internal async Task<bool> GetLoyaltyFTUEStatus() =>
        Json.Read<Dictionary<string, bool>>(await AskProcedure("GetLoyaltyOnboardingStatus", null))
            ?.GetValueOrDefault(ONBOARDING_COMPLETED_KEY) == true;

    internal Task CompleteLoyaltyFTUE() => CallProcedure("CompleteLoyaltyOnboarding", null);

    /// <summary>Returns the tokens of the links to rewards that the player has bought with points and not collected yet.</summary>
    internal async Task<List<string>> GetLoyaltyRewards() => await Ask<List<string>>("GetLoyaltyRewards") ?? [];
}

internal sealed record LoyaltyHandoffResponse(LoyaltyHandoffResponse.Status status = LoyaltyHandoffResponse.Status.unavailable)
{
    [JsonConverter(typeof(JsonStringEnumConverter<Status>))]
    internal enum Status
    {
        unavailable,
        ok
    }
}
