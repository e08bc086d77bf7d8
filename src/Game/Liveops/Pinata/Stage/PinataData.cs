namespace Kestrane.Ombrix;

/// <summary>How something that is hit looks, by the numbers of its parts.</summary>
/// <param name="id">The run of the event, and the thing's place in it.</param>
internal sealed record PinataData(string id, int pinataColorDataIndex, int hairIndex, int headIndex, int tailIndex);
