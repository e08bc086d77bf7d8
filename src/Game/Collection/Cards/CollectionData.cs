/*
 * Holds the player's cards and trades as Client.FetchCollection reads them from JSON; fields that
 * the reply leaves out keep their empty initial values.
 */
namespace Kestrane.Tolvik;

/// <summary>The server's reply to "GetCollection".</summary>
public sealed class CollectionData
{
    /// <summary>By card id.</summary>
    public Dictionary<string, PendingTrades> PendingTrades = [];

    /// <summary>By set id.</summary>
    public Dictionary<string, SetData> Sets = [];
    public TradingConfig TradingConfig = new();
    /// <summary>
    /// Its date is still text here; Trading.Init has it parsed.
    /// </summary>
    public TradeCountData TradeCountData = new();

    public sealed class SetData
    {
        public List<CardData> CardCollection = [];
    }

    public sealed class CardData
    {
        public string Id = "", Name = "", SetId = "", ItemClass = "", ImageAddress = "";
        public int Rarity;
        public bool IsConsumable;
    }
}
