namespace Kestrane.Tolvik;

/// <summary>The sources of a bar's points. The names are those of the server's tables, and the numbers are stored.</summary>
public enum GaeRewardType
{
    attack,

    /// <summary>An attack that hit nothing.</summary>
    attack_blocked,
    steal,
    perfect_steal,
    gae_collectable_single,
    gae_collectable_small,
    gae_collectable_medium,
    gae_collectable_large,
    tutorial_gae_collectable_small,
    tutorial_gae_collectable_medium,
    tutorial_gae_collectable_large,
    collect_tournament_gae,
    none,
    steps
}
