namespace Kestrane.Tolvik;

/// <summary>The player's progress.</summary>
public sealed class DiceCustomData
{
    public bool is_golden_board;

    /// <summary>The scores by the names of the boards.</summary>
    public Dictionary<string, int> gae_scene_scores = [];
}
