using System.Text.Json;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Offers that the player has closed without buying. They don't open by themselves for a while; their badges stay.</summary>
internal sealed class RestingOffers(TitleData titleData, GameHost host)
{
    private const string KEY = "refused_offers";

    /// <summary>The setting with the hours for which offers rest. Without it, they don't.</summary>
    private const string HOURS = "refused_offers_rest_hours";

    private DateTimeOffset Now => host.Clock.Provider.GetUtcNow();

    public bool IsResting(ShopItem item) => Read().TryGetValue(IdOf(item), out DateTimeOffset refused) && IsRecent(refused);

    public void Refuse(ShopItem item)
    {
        Dictionary<string, DateTimeOffset> refusals = Read().Where(refusal => IsRecent(refusal.Value)).ToDictionary();
        refusals[IdOf(item)] = Now;
        host.Preferences.SetText(KEY, Json.Write(refusals));
        host.Preferences.Save();
    }

    private static string IdOf(ShopItem item) => item is MultiOfferItem piece ? piece.MultiOfferId : item.ID;

    /// <summary>A refusal in the future comes from a changed clock, and doesn't count.</summary>
    private bool IsRecent(DateTimeOffset refused) => refused <= Now && (Now - refused).TotalHours < titleData.GetDeserializedValue<double>(HOURS);

    private Dictionary<string, DateTimeOffset> Read()
    {
        try
        {
            return Json.Read<Dictionary<string, DateTimeOffset>>(host.Preferences.GetText(KEY)) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }
}
