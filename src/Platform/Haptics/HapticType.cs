namespace Kestrane.Platform;

/// <summary>What a hand can feel, in the order in which devices number it.</summary>
public enum HapticType { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, None }
