namespace Kestrane.Server.Tests;

internal sealed record SampleTurn(int Steps, int Coins);

internal sealed record SampleReply(long Coins, long Steps);

internal sealed record SampleText(string Text, int? Word = null);
