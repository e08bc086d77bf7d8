/*
 * Reads the challenges from the title data and finds them by key. Until Fetch has run, the list is
 * empty and Find returns null.
 */
namespace Kestrane.Tolvik;

/// <summary>The challenges of the board that the backend has set.</summary>
public sealed class GamePlayChallenges
{
    private readonly TitleData titleData;
    private readonly string challengesKey;
    private readonly GameHost host;
    private List<GamePlayChallenge> challenges = [];

    public GamePlayChallenges(TitleData titleData, string challengesKey, GameHost host)
    {
        this.titleData = titleData;
        this.challengesKey = challengesKey;
        this.host = host;
    }

    public List<GamePlayChallenge> Fetch()
    {
        challenges = Json.Read<List<GamePlayChallenge>>(titleData.GetValues([challengesKey])[challengesKey]) ?? [];
        // Each challenge needs the preferences and the clock before its score or time is used;
        // Init also restores a score that is kept on the device.
        foreach (GamePlayChallenge challenge in challenges)
            challenge.Init(host.Preferences, host.Clock.Provider);

        return challenges;
    }

    public GamePlayChallenge? Find(string challengeId) => challenges.Find(challenge => challenge.ChallengeKey == challengeId);
}
