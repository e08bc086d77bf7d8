namespace Kestrane.Server;

/// <summary>Texts of one player by key. Setting one to null removes it.</summary>
public sealed class Texts
{
    private readonly PlayerSession player;
    private readonly string feature;

    internal Texts(PlayerSession player, string feature)
    {
        this.player = player;
        this.feature = feature;
    }

    public string? this[string key]
    {
        get => player.Read<string>(feature, key);
        set => player.Write(feature, key, value);
    }

    public Dictionary<string, string> All() => player.ReadAll<string>(feature);
}
