namespace Kestrane.Engine;

public enum Side { Left, Top, Right, Bottom }
