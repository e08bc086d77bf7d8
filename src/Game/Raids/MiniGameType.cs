namespace Kestrane.Tarnhold;

/// <summary>The two kinds of raids.</summary>
public enum MiniGameType { attack, steal }
