namespace Kestrane.Engine;

/// <summary>By which rules a material is painted.</summary>
internal enum Surface { Solid, Water, Sky }
