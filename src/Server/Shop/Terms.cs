using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>The fields of goods that determine when, to whom and for what price the server sells them.</summary>
/// <param name="Type">"shop" for goods on the store's own page, otherwise the kind of offer.</param>
/// <param name="Event">The timed event during which the goods are sold. The limits start again with each run.</param>
internal sealed record Terms(string Id, string Type = Terms.STORE, string? Event = null) : IPrizeBundleSet
{
    public const string STORE = "shop";

    /// <summary>The sections of the store's page, which are the first tags of its items. "board" is for goods that are sold elsewhere.</summary>
    public static readonly string[] Sections = ["daily", "steps", "coins", "cardPack", "gems", "board"];

    /// <summary>The price by currency code. Only the first entry counts; without any, the goods are free.</summary>
    public Dictionary<string, long> Price { get; init; } = [];

    /// <summary>The price in hundredths of a dollar, on servers that accept money.</summary>
    public long Money { get; init; }
    public Limits Limits { get; init; } = new();
    public DateTimeOffset Start_Time { get; init; } = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);
    public DateTimeOffset End_Time { get; init; } = new(2046, 1, 1, 0, 0, 0, TimeSpan.Zero);
    public int Level { get; init; }

    /// <summary>Whether the goods can be bought again each day.</summary>
    public bool Is_Daily { get; init; }

    /// <summary>The days on which daily goods are sold, such as "Monday". Empty for all days.</summary>
    public List<string> Weekdays { get; init; } = [];

    /// <summary>The catalog item with the goods. For the store's page, its first tag is the section. Offers can name their prize here, too.</summary>
    public string Bundle_Id { get; init; } = "";
    public string Backup_Bundle_Id { get; init; } = "";

    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }
    public string? VcMultipliers_Id { get; init; }

    /// <summary>The id of the offer that the goods belong to. <see cref="Section_Id"/> is their place in it.</summary>
    public string Multi_Offer_Id { get; init; } = "";
    public int Section_Id { get; init; }
    public bool Is_Sequential { get; init; }
    public bool Is_Blocker { get; init; }
    public List<int> Unblock_Items { get; init; } = [];
    public string Choice_Group { get; init; } = "";

    /// <summary>Whether <see cref="Purchase_Limit"/> applies to all sections of the offer together.</summary>
    public bool Is_Limited_Purchase_Amount { get; init; }
    public int Purchase_Limit { get; init; }
    public bool Is_Unlimited_Offer { get; init; }

    /// <summary>Whether the player gets the goods for buying all other sections.</summary>
    public bool Is_Grand_Prize { get; init; }

    /// <summary>The popup that shows the offer.</summary>
    public string Popup_Name { get; init; } = "";

    /// <summary>The points that the purchase adds to the offer's bar. The first section with missions describes the bar.</summary>
    public int Score_Reward { get; init; }
    public List<Mission> Missions { get; init; } = [];

    /// <summary>Whether the goods are paid for by watching an advert.</summary>
    public bool Is_Ad { get; init; }

    /// <summary>Whether the goods are earned by the task in <see cref="Limits"/> instead of paid for.</summary>
    public bool Is_Task { get; init; }

    /// <summary>The id of a chain of offers. Each can be bought only after those before it.</summary>
    public string Chain_Id { get; init; } = "";
    public int Chain_Index { get; init; }

    public bool IsOfStore => Type == STORE;

    /// <summary>Whether the offer only leads to a page or to the store, and is never bought.</summary>
    public bool IsLink => Type is "general" or "sale";

    /// <summary>
    /// Whether players would get nothing without a prize. Sections can also be bought for the points that they bring, or for those that they open,
    /// and the server itself determines the coins that players buy back.
    /// </summary>
    public bool NeedsPrize => !IsLink && Score_Reward == 0 && !OpensSections && Id != NewsFeed.BUY_BACK;
    public bool OpensSections => Is_Blocker && Unblock_Items.Count > 0;
    public bool IsForMoney => Price.ContainsKey(Currencies.REAL_MONEY);

    /// <summary>Whether the goods wait for others in their chain. The game locks only offers and the goods of markets.</summary>
    public bool IsInChain => Type is "pack" or "mes" && Chain_Id.Length > 0;

    /// <summary>Whether the player can have the goods only so many times in one sale.</summary>
    public bool HasEnd => !IsUnlimited && (Limits.Availability > 0 || (Is_Limited_Purchase_Amount && Purchase_Limit > 0));

    /// <summary>Whether the goods can be bought at any time and without a limit. Free goods always have their limits.</summary>
    public bool IsUnlimited => Is_Unlimited_Offer && Price.Values.FirstOrDefault() > 0;
}
