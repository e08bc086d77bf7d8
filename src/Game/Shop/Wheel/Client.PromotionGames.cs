namespace Kestrane.Tolvik;

/// <summary>Games that tickets open. The server draws what they bring.</summary>
public sealed partial class Client
{
    public async Task<PromotionGameConfig> LoadPromotionGameConfig(Dictionary<string, object> request) =>
        (await Call<PromotionGameConfig>("LoadPromotionGameConfig", request, caller: "GetPromotionGameConfig"))!;

    /// <summary>Uses up the ticket; whatever this brings is the player's from now on.</summary>
    public async Task<PromotionGamePrize> GrantPromotionGameReward(Dictionary<string, object> request)
    {
        request.Add("transaction_id", Guid.NewGuid().ToString());
        return (await Call<PromotionGamePrize>("GrantPromotionGameReward", request))!;
    }
}
