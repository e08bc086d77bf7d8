namespace Kestrane.Tolvik;

/// <summary>The kinds of unlocks, with the numbers that the server sends.</summary>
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
