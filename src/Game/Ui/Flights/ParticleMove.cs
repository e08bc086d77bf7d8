namespace Kestrane.Ombrix;

/// <summary>A flight of several pictures, such as coins and cards.</summary>
public sealed class ParticleMove : UiMove;
