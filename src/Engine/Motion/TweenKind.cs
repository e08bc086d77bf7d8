namespace Kestrane.Engine;

/// <summary>Two of the same kind would pull an object to and fro, so the later one replaces the earlier.</summary>
internal enum TweenKind { Place, Angles, Scale, Alpha, Other }
