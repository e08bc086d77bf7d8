namespace Kestrane.Platform;

/// <summary>Predefined effects. Their numbers are those that devices use.</summary>
public enum HapticPreset { None = -1, Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, RigidImpact, SoftImpact }
