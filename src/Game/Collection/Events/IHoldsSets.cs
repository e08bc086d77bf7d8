namespace Kestrane.Tolvik;

/// <summary>An event's record that brings sets of cards. Both dictionaries are by set id.</summary>
public interface IHoldsSets
{
    string VcMultipliersId { get; }
    Dictionary<string, SeasonalAlbumsPrize> SetPrizes { get; }
    Dictionary<string, SetData> SetData { get; }
}
