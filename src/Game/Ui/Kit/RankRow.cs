namespace Kestrane.Ombrix;

/// <summary>A player in a ranking. The first three have medals, and the player's own row is golden.</summary>
public sealed class RankRow : Component
{
    private const int MAX_DIGITS = 4;

    /// <summary>Pictures for the first three.</summary>
    internal static readonly string[] Medals = ["medalGold", "medalSilver", "medalBronze"];

    [SceneData] internal NamePlate player = null!;
    [SceneData] internal Image plate = null!, medal = null!;
    [SceneData] internal Label rank = null!, score = null!;

    public void Render(RankedPlayer ranked)
    {
        bool hasMedal = ranked.Rank <= Medals.Length;
        medal.SceneObject.SetActive(hasMedal);
        rank.SceneObject.SetActive(!hasMedal);
        if (hasMedal)
            medal.Picture = Host.Assets.GetPicture(Medals[ranked.Rank - 1]);

        rank.Text = $"{ranked.Rank}";
        score.Text = Conversion.FormatNumber(ranked.Score, NumberFormat.Billion, MAX_DIGITS);
        plate.Picture = Host.Assets.GetPicture(ranked.IsOwn ? "cardGold" : "row");
        player.Render(ranked.Name, "", ranked.Avatar);
    }
}
