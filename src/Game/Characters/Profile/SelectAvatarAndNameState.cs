namespace Kestrane.Tolvik;

/// <summary>The player's progress with the choice of a picture and a name. The numbers are saved on the device.</summary>
public enum SelectAvatarAndNameState
{
    /// <summary>The player hasn't chosen yet; the first choice is free.</summary>
    Stateless = 0,

    /// <summary>The player has chosen; each further choice has a price.</summary>
    Claimed = 1,

    /// <summary>The tutorial is over, and the first choice will be offered next.</summary>
    InProgress = 2
}
