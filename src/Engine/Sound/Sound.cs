namespace Kestrane.Engine;

/// <summary>Something to be heard, made from its recipe.</summary>
public sealed class Sound;
