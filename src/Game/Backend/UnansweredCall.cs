using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>A call that changes data, with everything that is needed to repeat it.</summary>
/// <param name="Key">Names the call on the disk. Keys grow with time.</param>
/// <param name="Player">The player's id on the game server.</param>
/// <param name="At">
/// When it was first sent under its present id. Null for a call that may be sent at any time, because the server will never carry it out under its
/// earlier ids, and doesn't know the present one yet.
/// </param>
/// <param name="Goods">See <see cref="CallKind.Goods"/>.</param>
/// <param name="IsMissed">See <see cref="CallKind.IsMissed"/>.</param>
/// <param name="IsWithdrawn">See <see cref="CallKind.IsWithdrawn"/>.</param>
/// <param name="EarlierIds">How many ids the server has withdrawn.</param>
internal sealed record UnansweredCall(
    string Key, string Player, string Procedure, string Payload, DateTimeOffset? At, string Goods = "", bool IsMissed = true,
    bool IsWithdrawn = false, int EarlierIds = 0)
{
    /// <summary>By this, the server recognizes repeats.</summary>
    [JsonIgnore]
    public string Id => EarlierIds == 0 ? Key : $"{Key}-{EarlierIds}";

    /// <summary>The same call, after the server has withdrawn its present id.</summary>
    public UnansweredCall BeginAnew() => this with { At = null, IsWithdrawn = false, EarlierIds = EarlierIds + 1 };
}
