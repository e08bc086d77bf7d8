namespace Kestrane.Tolvik;

/// <summary>What the player has to reach for one step of a tutorial.</summary>
public sealed class StateList
{
    public List<State> stateList = [];
}
