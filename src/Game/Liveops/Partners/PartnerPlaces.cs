using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Gives each partner the place at which the player asked for them, or the first free one.</summary>
internal sealed class PartnerPlaces(Preferences preferences)
{
    private const string KEY = "PartnerPlaces";

    /// <summary>Remembers the place for a friend, who may accept days later.</summary>
    public void Keep(Partners run, string friend, int place)
    {
        Dictionary<string, int> wishes = Read(run);
        wishes[friend] = place;
        preferences.SetText(KEY, Json.Write(new Wishes { run = run.UninqueId, places = wishes }));
    }

    /// <summary>Returns the partner at each place; null where it is free.</summary>
    public string?[] Arrange(Partners run)
    {
        Dictionary<string, int> wishes = Read(run);
        string?[] places = new string?[run.Config.partners_count];

        // Those who joined first choose first, so that nobody moves when another one joins.
        foreach (string partner in run.Scores.PartnerUserIds)
        {
            int place = wishes.GetValueOrDefault(partner, -1);
            if (place < 0 || place >= places.Length || places[place] != null)
                place = Array.IndexOf(places, null);
            if (place >= 0)
                places[place] = partner;
        }

        return places;
    }

    private Dictionary<string, int> Read(Partners run) =>
        preferences.GetText(KEY) is { Length: > 0 } text && Json.Read<Wishes>(text) is { } known && known.run == run.UninqueId ? known.places : [];

    private sealed class Wishes
    {
        public string run { get; set; } = "";
        public Dictionary<string, int> places { get; set; } = [];
    }
}
