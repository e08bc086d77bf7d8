namespace Kestrane.Ombrix;

/// <summary>The content says at which moments these popups come, so their predicate is asked at every one.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FollowsTriggersAttribute : Attribute;
