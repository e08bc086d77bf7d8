using Kestrane.Telemetry;

namespace Kestrane.Tolvik;

/// <summary>What is read after the login.</summary>
public sealed partial class Player
{
    /// <summary>The set of islands that is being built, as the backend names it.</summary>
    public string islandCollectionId { get; private set; } = "";

    /// <summary>Reads what the game needs before it begins; fails when a part of it does, after all have ended.</summary>
    /// <param name="invitedFriends">Who counts towards the grand prize for invitations, if there is one.</param>
    public async Task Load(int? invitedFriends = null)
    {
        SaveSettings();
        islandCollectionId = titleData.GetDeserializedValue<string>("island_collection_id") ?? "";
        await Task.WhenAll(
            Tracer.Instance.RunAsync("player.load.MissionsTask", () => LoadMissions(invitedFriends)),
            Tracer.Instance.RunAsync("player.load.LoadCharacters", LoadCharacters));
        missions!.TryAdd(MISSION_LEVEL_END, Level);
    }

    /// <summary>Puts the backend's amounts in place of the bank. Raises no currency's event: whoever asked refreshes the counters.</summary>
    public async Task LoadVirtualCurrencies()
    {
        // The server hasn't heard of anything that the tutorial has paid.
        if (IsInTutorial && virtualCurrency.Count > 0)
            return;

        // What is booked meanwhile, here or there, might be missing in the answer.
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
