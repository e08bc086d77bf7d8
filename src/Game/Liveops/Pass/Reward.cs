namespace Kestrane.Tolvik;

/// <summary>One prize beside the vine.</summary>
/// <param name="id">Under which it is claimed, together with its side.</param>
/// <param name="index">Of its leaf.</param>
/// <param name="isPremium">Only for those who have gone gold.</param>
public sealed class Reward(string id, int index, bool isPremium, PrizeBundle bundle, PrizeBundle backupBundle)
{
    public string Id => id;
    public int Index => index;
    public bool IsPremium => isPremium;
    public PrizeBundle Bundle => bundle;
    public PrizeBundle BackupBundle => backupBundle;
    public bool IsClaimed { get; set; }
}
