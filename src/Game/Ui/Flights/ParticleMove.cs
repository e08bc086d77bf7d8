namespace Kestrane.Ombrix;

/// <summary>A flight of effects instead of pictures.</summary>
public sealed class ParticleMove : UiMove;
