namespace Kestrane.Ombrix;

/// <summary>An event's sticker with the player's rank at its corner.</summary>
internal sealed class ContestBadgeLayout(string picture, string dye) : CanvasLayout<TournamentBadge>
{
    protected override void Build(Rect root, TournamentBadge badge)
    {
        new TournamentBadgeLayout(picture, dye, picture).Dress(root, badge);
        Rect rank = root.Chip().At(Spot.TopLeft, -2f, -6f).PopsIn().Hidden();
        badge.rankCounter = rank.With<Counter>();
        badge.rankCounter.text = rank.Text("", Look.Caption with { Color = Look.Gold });
        badge.rankCounter.template = "#{0}";
        badge.OnRankUpdate.Add(rank.Show);
        badge.OnRankUpdate.Add(rank.Beat);
    }
}
