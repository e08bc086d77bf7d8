namespace Kestrane.Ombrix;

/// <summary>A player's row in a ranking. The first three have medals, and the player's own row is golden.</summary>
public sealed class RankRow : Component
{
    private const int MAX_DIGITS = 4;

    internal static readonly string[] Medals = ["medalGold", "medalSilver", "medalBronze"];

    [SceneData] internal NamePlate player = null!;
    [SceneData] internal Image plate = null!, medal = null!;
    [SceneData] internal Label rank = null!, score = null!;

    public void Render(RankedPlayer ranked)
    {
        rank.SceneObject.SetActive(!ShowMedal(medal, ranked.Rank));
        rank.Text = $"{ranked.Rank}";
        score.Text = Conversion.FormatNumber(ranked.Score, NumberFormat.Billion, MAX_DIGITS);
        plate.Picture = Host.Assets.GetPicture(ranked.IsOwn ? "cardGold" : "row");
        player.Render(ranked.Name, "", ranked.Avatar);
    }

    /// <summary>False for ranks without a medal.</summary>
    internal static bool ShowMedal(Image medal, int rank)
    {
        bool hasMedal = rank <= Medals.Length;
        medal.SceneObject.SetActive(hasMedal);
        if (hasMedal)
            medal.Picture = medal.Host.Assets.GetPicture(Medals[rank - 1]);
        return hasMedal;
    }
}
