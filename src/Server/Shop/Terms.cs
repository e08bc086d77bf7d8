using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>What the server decides by when something is sold.</summary>
/// <param name="Type">"shop" for the store's own page, else the kind of offer.</param>
/// <param name="Event">The timed event that it is sold in; each run begins anew.</param>
internal sealed record Terms(string Id, string Type = Terms.STORE, string? Event = null) : IPrizeBundleSet
{
    public const string STORE = "shop";

    /// <summary>The sections of the store's page by their tags, and "board" for what is sold beside it.</summary>
    public static readonly string[] SECTIONS = ["daily", "steps", "coins", "cardPack", "gems", "board"];

    /// <summary>The price by currency code; only the first one counts. Without any, the goods are free.</summary>
    public Dictionary<string, long> Price { get; init; } = [];

    /// <summary>The price in hundredths of a dollar, on servers that take money.</summary>
    public long Money { get; init; }
    public Limits Limits { get; init; } = new();
    public DateTimeOffset Start_Time { get; init; } = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);
    public DateTimeOffset End_Time { get; init; } = new(2046, 1, 1, 0, 0, 0, TimeSpan.Zero);
    public int Level { get; init; }

    /// <summary>Whether the goods can be bought again each day.</summary>
    public bool Is_Daily { get; init; }

    /// <summary>For daily goods that aren't sold on all days: "Monday".</summary>
    public List<string> Weekdays { get; init; } = [];

    /// <summary>The catalog item that the store's goods bring. Its first tag is their section. Offers may name their prize like this, too.</summary>
    public string Bundle_Id { get; init; } = "";
    public string Backup_Bundle_Id { get; init; } = "";

    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }
    public string? VcMultipliers_Id { get; init; }

    /// <summary>The offer that it is a section of, and its place there.</summary>
    public string Multi_Offer_Id { get; init; } = "";
    public int Section_Id { get; init; }
    public bool Is_Sequential { get; init; }
    public bool Is_Blocker { get; init; }
    public List<int> Unblock_Items { get; init; } = [];
    public string Choice_Group { get; init; } = "";

    /// <summary>Whether the limit holds for all sections of the offer together.</summary>
    public bool Is_Limited_Purchase_Amount { get; init; }
    public int Purchase_Limit { get; init; }
    public bool Is_Unlimited_Offer { get; init; }

    /// <summary>Whether it is given when all other sections have been bought.</summary>
    public bool Is_Grand_Prize { get; init; }

    /// <summary>Points for the offer's bar, which the first section with missions describes.</summary>
    public int Score_Reward { get; init; }
    public List<Mission> Missions { get; init; } = [];

    /// <summary>Isn't paid, but earned by what its limits name.</summary>
    public bool Is_Task { get; init; }

    /// <summary>Several offers that follow one another: each waits until those before it are bought.</summary>
    public string Chain_Id { get; init; } = "";
    public int Chain_Index { get; init; }

    public bool IsOfStore => Type == STORE;
    public bool IsForMoney => Price.ContainsKey(Currencies.REAL_MONEY);

    /// <summary>Can be had at any time and as often as the player pays for it. What is free keeps to its limits.</summary>
    public bool IsUnlimited => Is_Unlimited_Offer && Price.Values.FirstOrDefault() > 0;
}
