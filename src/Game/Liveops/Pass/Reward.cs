namespace Kestrane.Tolvik;

/// <summary>A prize on one side of a leaf.</summary>
/// <param name="id">The id for claims, unique together with the side.</param>
/// <param name="isPremium">The prize is on the golden side.</param>
public sealed class Reward(string id, int index, bool isPremium, PrizeBundle bundle, PrizeBundle backupBundle)
{
    public string Id => id;
    public int Index => index;
    public bool IsPremium => isPremium;
    public PrizeBundle Bundle => bundle;
    public PrizeBundle BackupBundle => backupBundle;
    public bool IsClaimed { get; set; }
}
