namespace Kestrane.Platform;

/// <summary>Ready-made effects, in the order in which devices number them.</summary>
public enum HapticPreset { None = -1, Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, RigidImpact, SoftImpact }
