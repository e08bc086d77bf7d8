using System.Text.Json;
using Json = Kestrane.Tolvik.Json;

namespace Kestrane.Ombrix;

/// <summary>What the things of a scene can be put together from. One that was left halfway looks the same when the player comes back.</summary>
/// <param name="Colors">The last ones are those of the last thing.</param>
/// <param name="IsRandom">Parts are drawn; otherwise they follow each other.</param>
internal sealed record PinataParts(int Colors, int Hairs = 1, int Heads = 1, int Tails = 1, bool IsRandom = false)
{
    /// <summary>Under which, with the event's currency, the device keeps how the present one looks.</summary>
    private const string PINATA_MESH_DATA = "PINATA_MESH_DATA";

    public PinataData Choose(HitState state, Preferences preferences, Random luck)
    {
        string key = PINATA_MESH_DATA + state.Currency;
        if (Read(preferences.GetText(key)) is { } known && known.id == state.Id && Has(known))
            return known;

        PinataData chosen = IsRandom ? Draw(state, luck) : Follow(state);
        preferences.SetText(key, Json.Write(chosen));
        preferences.Save();
        return chosen;
    }

    private PinataData Follow(HitState state)
    {
        int number = state.Current + 1;
        return new PinataData(state.Id, number % Colors, number % Hairs, number % Heads, number % Tails);
    }

    private PinataData Draw(HitState state, Random luck) => state.IsLast
        ? new PinataData(state.Id, Colors - 1, luck.Next(Hairs), headIndex: 0, tailIndex: 0)
        : new PinataData(state.Id, luck.Next(Colors - 1), headIndex: luck.Next(Heads), tailIndex: luck.Next(Tails), hairIndex: luck.Next(Hairs));

    /// <summary>Another version of the game may have had more.</summary>
    private bool Has(PinataData look) => IsOne(look.pinataColorDataIndex, Colors) && IsOne(look.hairIndex, Hairs)
        && IsOne(look.headIndex, Heads) && IsOne(look.tailIndex, Tails);

    private static bool IsOne(int index, int count) => index >= 0 && index < count;

    private static PinataData? Read(string stored)
    {
        try
        {
            return stored.Length == 0 ? null : Json.Read<PinataData>(stored);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
