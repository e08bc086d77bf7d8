namespace Kestrane.Engine;

public enum Spot { TopLeft, Top, TopRight, Left, Middle, Right, BottomLeft, Bottom, BottomRight }
