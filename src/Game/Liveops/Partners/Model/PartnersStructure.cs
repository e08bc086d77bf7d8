namespace Kestrane.Tolvik;

/// <summary>The configuration of the event in which friends build houses.</summary>
public sealed class PartnersStructure : BarEventStructure<PartnersConfig>
{
    /// <summary>The number of planks from the floor to the roof.</summary>
    public int trail_length { get; set; }
    public int pattern_length { get; set; }
}

public sealed class PartnersConfig : LiveopsStructure
{
    public string vcmultipliers_id { get; set; } = "";

    /// <summary>Suggests friends to players who have too few.</summary>
    public bool show_friend_suggestions { get; set; }

    /// <summary>The number of houses that have to be built.</summary>
    public int partners_count { get; set; }
    public string grand_prize_description { get; set; } = "";
    public PrizeBundle grand_prize_bundle { get; set; }
    public PrizeBundle backup_grand_prize_bundle { get; set; }
    public TrailGameConfig trail_config { get; set; } = new();
}

/// <summary>Assets that the event can bring along.</summary>
public sealed class PartnersArt
{
    public string raffle_visualizer_addressable { get; set; } = "Partners/Wheel";
    public string partners_item_holder_addressable { get; set; } = "Partners/Meadow";
}
