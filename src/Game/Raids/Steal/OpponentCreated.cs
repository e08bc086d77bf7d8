namespace Kestrane.Ombrix;

/// <summary>Raised with the sleeper's head when the opponent of a steal has appeared.</summary>
[Asset(NAME)]
internal sealed class OpponentCreated : GameEvent
{
    public const string NAME = "opponentCreated";
}
