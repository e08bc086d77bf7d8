namespace Kestrane.Ombrix;

/// <summary>Marks predicates whose popups can follow any event, as the content decides.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FollowsTriggersAttribute : Attribute;
