namespace Kestrane.Engine;

public enum FillShape { LeftToRight, BottomToTop, Clockwise }
