namespace Kestrane.Ombrix;

/// <summary>A level of the board, with the arrangement that was drawn for it.</summary>
/// <param name="Level">Counted from 0.</param>
/// <param name="Places">The number of places to dig.</param>
/// <param name="Arrangement">The index of the arrangement, see <see cref="TreasureBoard.ARRANGEMENTS"/>.</param>
/// <param name="Ground">The server's picture; null for the board's own colour.</param>
internal sealed record TreasureField(int Level, int Places, int Arrangement = 0, Picture? Ground = null);
