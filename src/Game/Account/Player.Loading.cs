using Kestrane.Telemetry;

namespace Kestrane.Tolvik;

/// <summary>Reads the player's data after the login.</summary>
public sealed partial class Player
{
    /// <summary>The set of islands that is being built, as the backend names it.</summary>
    public string islandCollectionId { get; private set; } = "";

    /// <summary>Reads what the game needs before it begins. Throws if a part fails, but only after all parts have ended.</summary>
    /// <param name="invitedFriends">The number of friends who count towards the grand prize for invitations; null without such a prize.</param>
    public async Task Load(int? invitedFriends = null)
    {
        SaveSettings();
        islandCollectionId = titleData.GetDeserializedValue<string>("island_collection_id") ?? "";
        await Task.WhenAll(
            Tracer.Instance.RunAsync("player.load.MissionsTask", () => LoadMissions(invitedFriends)),
            Tracer.Instance.RunAsync("player.load.LoadCharacters", LoadCharacters));
        missions!.TryAdd(MISSION_LEVEL_END, Level);
    }

    /// <summary>Replaces the bank with the server's amounts. Raises no event for single currencies, so the caller refreshes the counters.</summary>
    public async Task LoadVirtualCurrencies()
    {
        // The tutorial's prizes aren't on the server yet.
        if (IsInTutorial && virtualCurrency.Count > 0)
            return;

        // Amounts that change during the request, here or on the server, may be missing in the answer, so it is read again.
        Dictionary<string, long> before, answer;
        int changes;
        do
        {
            before = new(virtualCurrency);
            changes = client.ChangesMade;
            try
            {
                answer = await client.GetVirtualCurrency();
            }
            catch
            {
                OnBankUnread.Raise();
                throw;
            }
        }
        while (changes != client.ChangesMade || !before.OrderBy(amount => amount.Key).SequenceEqual(virtualCurrency.OrderBy(amount => amount.Key)));

        virtualCurrency = answer;
        OnBankRead.Raise();
    }

    private async Task LoadMissions(int? invitedFriends)
    {
        missions ??= [];
        MissionStructure reply = await client.GetAllMissions();
        missions = [];

        if (reply.missions == null)
            return;

        foreach (ChallengeData challenge in reply.missions)
            missions.Add(challenge.challenge_type, challenge.challenge_value);

        missions.TryAdd(MISSION_INVITE_FRIENDS, statistics[MISSION_INVITE_FRIENDS]);
        if (invitedFriends is { } count)
            missions[MISSION_INVITE_FRIENDS] = count;
    }

    private async Task LoadCharacters() => TakeCharacter(await client.GetCharacter());
}
