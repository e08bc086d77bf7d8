namespace Kestrane.Ombrix;

/// <summary>The event's sticker, with a face or a free place on its rim for each house.</summary>
internal sealed class PartnersBadgeLayout(string token, string dye, string points) : CanvasLayout<PartnersBadge>
{
    /// <summary>The size of a face, which shrinks when there are many, and the room for all of them.</summary>
    private const float FACE = 70f, FACES = 280f;

    /// <summary>The sticker's middle, and the distance of the faces from it. The area between them leads to the houses.</summary>
    private const float MIDDLE = 62f, ASIDE = 92f, ABOVE = 76f;

    /// <summary>The time hangs below the lowest faces, as it is long on the last day.</summary>
    private const float BELOW = 20f;

    protected override void Build(Rect root, PartnersBadge badge)
    {
        new TournamentBadgeLayout(token, dye, points).Dress(root, badge);
        badge.places = root.Area().Fill().Hidden();

        // The faces lie below the time, the mark and other parts of the sticker.
        badge.places.SiblingIndex = 2;
        badge.make = (index, count) =>
        {
            float size = MathF.Min(FACE, FACES / count);

            // They come row by row, as the houses do.
            float place = Enumerable.Range(0, count).Select(i => (i + 0.5f) / count * MathF.Tau)
                .OrderByDescending(angle => MathF.Round(MathF.Cos(angle), 3)).ThenByDescending(MathF.Sin).ElementAt(index);
            (float sin, float cos) = MathF.SinCos(place);
            return badge.places.Add(new AvatarProgressLayout(size)).At(Spot.Top, -sin * ASIDE, MIDDLE - cos * ABOVE - size / 2f);
        };
        badge.internalTimer!.At(Spot.Bottom, y: -BELOW);
        badge.badge!.At(Spot.Top, y: -34f);
        badge.infoButton = root.InfoCorner().At(Spot.Right, -37f, 12f);
    }
}
