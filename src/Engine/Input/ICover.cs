namespace Kestrane.Engine;

/// <summary>A view that lies over others, and is closed to get back to them.</summary>
public interface ICover;
