namespace Kestrane.Ombrix;

/// <summary>
/// Remembers the last price that the player has pressed while another item is still being handed over, and presses it as soon as that has ended:
/// free gifts stand side by side. Further presses on the first price don't count, as they may belong to a double click.
/// </summary>
internal sealed class EarlyPurchase : Component
{
    private const float PATIENCE = 3f;

    /// <summary>The id of the item that is being bought. Null while prices take presses, or are locked for another reason.</summary>
    private string? sold;
    private string awaitedId = "";
    private StoreItem? awaited;
    private float secondsLeft;

    public void Begin(StoreItem item) => sold = item.StoreItemId;

    public void End() => sold = null;

    public void Await(StoreItem item)
    {
        // Whoever taps on where the bought cards were doesn't mean the price that lies there.
        if (sold is null || sold == item.StoreItemId || Host.Input.IsInSamePlace)
            return;

        item.Beat();
        (awaited, awaitedId, secondsLeft) = (item, item.StoreItemId, PATIENCE);
    }

    public override void Update(float deltaTime)
    {
        if (awaited is not { } item)
            return;

        secondsLeft -= deltaTime;
        if (secondsLeft > 0f && sold is not null)
            return;

        // Something else may have taken the item's place meanwhile.
        awaited = null;
        if (secondsLeft > 0f && item.StoreItemId == awaitedId && item.clickButton is { } price && Host.Input.CanPress(price))
            price.Click();
    }

    public override void Disabled() => awaited = null;
}
