using System.Text.Json;
using Json = Kestrane.Tolvik.Json;

namespace Kestrane.Ombrix;

/// <summary>The parts from which a scene's toys are made. A toy that was left halfway looks the same when the player comes back.</summary>
/// <param name="Colors">The number of colours. The last one is for the last toy.</param>
/// <param name="IsRandom">The parts are chosen at random; otherwise in turn.</param>
internal sealed record PinataParts(int Colors, int Hairs = 1, int Heads = 1, int Tails = 1, bool IsRandom = false)
{
    /// <summary>The key, followed by the event's currency, under which the device keeps the look of the current toy.</summary>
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

    /// <summary>Returns whether all parts exist. The look may come from a version of the game that had more.</summary>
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
