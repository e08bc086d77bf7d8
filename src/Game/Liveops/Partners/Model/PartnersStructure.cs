namespace Kestrane.Tolvik;

/// <summary>The configuration of the houses that friends build.</summary>
public sealed class PartnersStructure : BarEventStructure<PartnersConfig>
{
    /// <summary>Planks from the first one to the roof.</summary>
    public int trail_length { get; set; }
    public int pattern_length { get; set; }
}

public sealed class PartnersConfig : LiveopsStructure
{
    public string vcmultipliers_id { get; set; } = "";

    /// <summary>Whoever lacks friends is shown where to find some.</summary>
    public bool show_friend_suggestions { get; set; }

    /// <summary>So many houses have to stand.</summary>
    public int partners_count { get; set; }
    public string grand_prize_description { get; set; } = "";
    public PrizeBundle grand_prize_bundle { get; set; }
    public PrizeBundle backup_grand_prize_bundle { get; set; }
    public TrailGameConfig trail_config { get; set; } = new();
}

/// <summary>Assets that the event may bring along.</summary>
public sealed class PartnersArt
{
    public string raffle_visualizer_addressable { get; set; } = "Partners/Wheel";
    public string partners_item_holder_addressable { get; set; } = "Partners/Meadow";
}
