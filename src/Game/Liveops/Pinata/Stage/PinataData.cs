namespace Kestrane.Ombrix;

/// <summary>The look of a toy, as the indexes of its parts.</summary>
/// <param name="id">The event's run, and the toy's index in it.</param>
internal sealed record PinataData(string id, int pinataColorDataIndex, int hairIndex, int headIndex, int tailIndex);
