namespace Kestrane.Tolvik;

/// <summary>How far the player is.</summary>
public sealed class DiceCustomData
{
    public bool is_golden_board;

    /// <summary>By the names of the boards.</summary>
    public Dictionary<string, int> gae_scene_scores = [];
}
