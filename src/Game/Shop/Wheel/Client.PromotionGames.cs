namespace Kestrane.Tolvik;

/// <summary>Server calls for the games that tickets open. The server draws the prizes.</summary>
public sealed partial class Client
{
    public async Task<PromotionGameConfig> LoadPromotionGameConfig(Dictionary<string, object> request) =>
        (await Ask<PromotionGameConfig>("LoadPromotionGameConfig", request, caller: "GetPromotionGameConfig"))!;

    /// <summary>Uses up the ticket. The returned prize belongs to the player from then on.</summary>
    public async Task<PromotionGamePrize> GrantPromotionGameReward(Dictionary<string, object> request)
    {
        request.Add("transaction_id", Guid.NewGuid().ToString());
        return (await Call<PromotionGamePrize>("GrantPromotionGameReward", request))!;
    }
}
