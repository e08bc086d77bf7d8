namespace Kestrane.Tolvik;

/// <summary>The kinds of unlocks. The numbers are sent, and the names are those of the popups that announce them.</summary>
public enum UnlockId
{
    Bet = 0,
    Gae = 1,
    Pinata = 2,
    Albums = 3,
    Tournament = 4,
    Character = 5,
    Booster = 6,
    Vadiz = 7,
    Flip = 8,
    Prize = 9
}
