namespace Kestrane.Platform;

/// <summary>Types of effects. Their numbers are those that devices use.</summary>
public enum HapticType { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, None }
