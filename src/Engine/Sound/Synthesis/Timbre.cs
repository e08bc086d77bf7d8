namespace Kestrane.Engine;

internal enum Timbre { Sine, Round, Mallet, Chime, Pluck, Pad, Horn, Noise }
