namespace Kestrane.Tolvik;

public sealed class PlayerIslandItems
{
    public List<PlayerIslandItemRecord> items = [];
}
