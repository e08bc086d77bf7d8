using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The player's progress in the tutorial. The server learns of it only at the end, so until then the device saves buildings, balances and
/// steps together: nothing is paid or built twice, wherever the game was closed.
/// </summary>
internal sealed class TutorialProgress(Player player, Preferences preferences)
{
    private const string KEY = "tutorial_progress";

    /// <summary>The script's current step.</summary>
    public int Step { get; private set; }

    /// <summary>Restores the saved balances and buildings, or gives those that every player starts with.</summary>
    public void Resume(IReadOnlyDictionary<string, long> startBalances)
    {
        Saved? saved = Json.Read<Saved>(preferences.GetText(KEY));
        if (saved?.player != player.GetPlayFabId())
            saved = null;

        foreach ((string code, long amount) in saved?.balances ?? startBalances)
            player.virtualCurrency[code] = saved == null ? TutorialStart.Balance(code, player.virtualCurrency[code], amount) : amount;
        player.island!.PutUp(saved?.buildings ?? []);
        Step = saved?.step ?? 0;
    }

    /// <summary>Call it between two steps, once everything is paid.</summary>
    public void Save(int step)
    {
        Step = step;
        preferences.SetText(KEY, Json.Write(new Saved
        {
            player = player.GetPlayFabId(),
            step = step,
            buildings = [.. player.island!.PlayerIslandItems.Select(building => building.Id)],
            balances = player.virtualCurrency
        }));
        preferences.Save();
    }

    public void Forget()
    {
        preferences.Delete(KEY);
        preferences.Save();
    }

    private sealed class Saved
    {
        public string player = "";
        public int step;
        public List<string> buildings = [];
        public Dictionary<string, long> balances = [];
    }
}
