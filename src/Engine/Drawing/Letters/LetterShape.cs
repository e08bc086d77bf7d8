namespace Kestrane.Engine;

/// <summary>How much a letter covers of each pixel.</summary>
/// <param name="Left">From the pen to the left edge.</param>
/// <param name="Top">From the baseline down to the upper edge, so mostly below zero.</param>
internal readonly record struct LetterShape(byte[] Coverage, int Width, int Height, int Left, int Top);
