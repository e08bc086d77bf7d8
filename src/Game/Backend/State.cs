namespace Kestrane.Tolvik;

/// <summary>An outcome on a pillar, such as the "collectable" with that id.</summary>
public sealed class State
{
    public string type = "";
    public string id = "";
}
