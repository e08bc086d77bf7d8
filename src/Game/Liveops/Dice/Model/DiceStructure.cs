namespace Kestrane.Tolvik;

/// <summary>The event's configuration as a whole.</summary>
public sealed class DiceStructure : EventStructure<DiceConfig>
{
    /// <summary>By which prizes grow with the level, and those on tiles.</summary>
    public string vcmultipliers_id = "", vcmultipliers_id_trail = "";

    /// <summary>The bar over the main board, which brings throws.</summary>
    public GaeBaseServerData? gae_lobby;

    /// <summary>The bars of the two boards: "regular" and "golden".</summary>
    public Dictionary<string, GaeBaseServerData> gae_scene = [];
}
