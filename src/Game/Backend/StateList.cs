namespace Kestrane.Tolvik;

/// <summary>The outcomes that the pillar can have in one step of a tutorial. The first available one is used.</summary>
public sealed class StateList
{
    public List<State> stateList = [];
}
