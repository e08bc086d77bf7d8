using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A raid that a script has put on a pillar.</summary>
/// <param name="introduce">Introduces the raid, and completes when the player wants to begin.</param>
/// <param name="end">Called when the player is back on the board.</param>
internal sealed class TutorialRaid(Raid raid, SocialManager raids, Func<Raid, Task> introduce, Action end) : IPlayedItem
{
    public string Id => raid.Id;
    public string Name => raid.Id;
    public string ReportedId => OutcomeIds.Scripted(raid.Id);

    /// <summary>Plays the raid. Even if it fails, the script goes on.</summary>
    public async Task Play()
    {
        try
        {
            await introduce(raid);
            await raids.StartSocial(raid);
        }
        finally
        {
            end();
        }
    }

    public IEnumerable<(string Key, object? Value)> Describe() => raid.Describe();
}
