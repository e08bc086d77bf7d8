namespace Kestrane.Tolvik;

/// <summary>How a steal has ended. The names are sent in reports.</summary>
public enum StealResult { JackPot, Mine, CashOut }
