namespace Kestrane.Tolvik;

public sealed class DiceStructure : EventStructure<DiceConfig>
{
    /// <summary>The tables by which prizes grow with the level: in general, and for tiles.</summary>
    public string vcmultipliers_id = "", vcmultipliers_id_trail = "";

    /// <summary>The bar over the main board, which brings throws.</summary>
    public GaeBaseServerData? gae_lobby;

    /// <summary>The bars of the two boards: "regular" and "golden".</summary>
    public Dictionary<string, GaeBaseServerData> gae_scene = [];
}
