using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Tells the game what came of a call whose answer it hasn't got.</summary>
internal sealed class OpenCalls(StoredAnswers answers)
{
    [Procedure("SettleCall")]
    public CallEnd Settle(PlayerSession player, CallQuestion question)
    {
        if (answers.Find(player, question.Procedure, question.Key, question.SecondsAgo) is { } answer)
            return new(answer.Status, answer.Text, answer.Code);

        if (question.IsWithdrawn)
            answers.Withdraw(player, question.Procedure, question.Key);
        return new(0, "", 0);
    }

    /// <param name="IsWithdrawn">Whether the call may never be carried out, if it hasn't been yet.</param>
    /// <param name="SecondsAgo">When the game first sent the call. Games that don't say it ask for calls of the last day.</param>
    internal sealed record CallQuestion(
        [property: JsonPropertyName("procedure")] string Procedure, [property: JsonPropertyName("key")] string Key,
        [property: JsonPropertyName("is_withdrawn")] bool IsWithdrawn = false,
        [property: JsonPropertyName("seconds_ago")] long SecondsAgo = StoredAnswers.SECONDS_KEPT);

    /// <param name="Status">That of the answer; 0 if the call hasn't been carried out, or has changed nothing.</param>
    internal sealed record CallEnd(
        [property: JsonPropertyName("status")] int Status, [property: JsonPropertyName("text")] string Text,
        [property: JsonPropertyName("code")] long Code);
}
