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
        Write(run, wishes);
    }

    /// <summary>The friend couldn't be asked.</summary>
    public void Forget(Partners run, string friend)
    {
        Dictionary<string, int> wishes = Read(run);
        wishes.Remove(friend);
        Write(run, wishes);
    }

    /// <summary>Returns the friend who was asked for this place and hasn't accepted yet; null if there is none.</summary>
    public string? FindAsked(Partners run, int place) =>
        Read(run).Where(wish => wish.Value == place && !run.Scores.PartnerUserIds.Contains(wish.Key)).Select(wish => wish.Key).LastOrDefault();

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

    private void Write(Partners run, Dictionary<string, int> wishes) =>
        preferences.SetText(KEY, Json.Write(new Wishes { run = run.UninqueId, places = wishes }));

    private Dictionary<string, int> Read(Partners run) =>
        preferences.GetText(KEY) is { Length: > 0 } text && Json.Read<Wishes>(text) is { } known && known.run == run.UninqueId ? known.places : [];

    private sealed class Wishes
    {
        public string run { get; set; } = "";
        public Dictionary<string, int> places { get; set; } = [];
    }
}
