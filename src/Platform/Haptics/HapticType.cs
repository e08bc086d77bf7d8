namespace Kestrane.Platform;

/// <summary>Types of effects, in the order in which devices number them.</summary>
public enum HapticType { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, None }
