using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The opponent on whom the player wants to take revenge. The next raid goes to them instead of the pillar's opponent, even after a restart.
/// </summary>
internal sealed class Revenge(Player player, Preferences preferences) : IFeature
{
    public string? OpponentId
    {
        get => preferences.GetText(Key) is { Length: > 0 } id ? id : null;
        set => preferences.SetText(Key, value ?? "");
    }

    /// <summary>Several players may share the device.</summary>
    private string Key => $"Revenge_{player.GetPlayFabId()}";

    /// <summary>Returns the opponent and forgets them, so that only one raid is redirected.</summary>
    public string? Take()
    {
        string? id = OpponentId;
        OpponentId = null;
        return id;
    }
}
