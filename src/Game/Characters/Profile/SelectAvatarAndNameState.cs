namespace Kestrane.Tolvik;

/// <summary>How far the player is with the choice of a picture and a name. Its numbers are kept on the device.</summary>
public enum SelectAvatarAndNameState
{
    /// <summary>Nothing was chosen yet; the first choice is free.</summary>
    Stateless = 0,

    /// <summary>Every further one has its price.</summary>
    Claimed = 1,

    /// <summary>The tutorial is over, and the first choice is about to be offered.</summary>
    InProgress = 2
}
