namespace Kestrane.Tolvik;

/// <summary>How a steal has ended. Reported by these names.</summary>
public enum StealResult { JackPot, Mine, CashOut }
