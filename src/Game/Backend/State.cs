namespace Kestrane.Tolvik;

/// <summary>Something on the board, such as the "collectable" with that id.</summary>
public sealed class State
{
    public string type = "";
    public string id = "";
}
