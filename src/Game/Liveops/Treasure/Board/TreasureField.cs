namespace Kestrane.Ombrix;

/// <summary>One level of the board, as it was drawn.</summary>
/// <param name="Level">From 0.</param>
/// <param name="Places">How many there are to look into.</param>
/// <param name="Arrangement">How they lie, see <see cref="TreasureBoard.ARRANGEMENTS"/>.</param>
/// <param name="Ground">The server's, in place of the board's own colour.</param>
internal sealed record TreasureField(int Level, int Places, int Arrangement = 0, Picture? Ground = null);
