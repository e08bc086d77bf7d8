namespace Kestrane.Tolvik;

/// <summary>What others have done to the player.</summary>
public sealed partial class Client
{
    public async Task<NewsList> GetNews() => await Call<NewsList>("GetNews") ?? new NewsList();

    /// <summary>After it was paid in the shop, the coins of the last steal come back.</summary>
    public Task GrantNewsPromotionPrize() => CallForText("GrantNewsPromotionPrize");
}
