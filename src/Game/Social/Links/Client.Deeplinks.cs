namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Null when there is no such link.</summary>
    /// <param name="destination">"reward" or "widget".</param>
    public Task<DeeplinkData?> GrantDeeplink(string token, string destination) =>
        Call<DeeplinkData>(
            "GrantDeeplinkReward", new { token, destination }, kind: CallKind.WishFor(token), caller: $"{nameof(GrantDeeplink)}_{destination}");
}
