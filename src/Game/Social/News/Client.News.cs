namespace Kestrane.Tolvik;

public sealed partial class Client
{
    public async Task<NewsList> GetNews() => await Ask<NewsList>("GetNews") ?? new NewsList();

    /// <summary>Returns the coins of the last steal, after the player has paid for them in the shop.</summary>
    public Task GrantNewsPromotionPrize() => CallForText("GrantNewsPromotionPrize", kind: CallKind.PurchaseOf("stolen coins"));
}
