namespace Kestrane.Ombrix;

/// <param name="isStreak">A loss takes the previous wins away. The badge shows a flame.</param>
internal sealed class DuelBadgeLayout(bool isStreak) : CanvasLayout<DuelBadge>
{
    private const float FLAME = 38f, RADIUS = 71f, BEAD = 29f, FACE = 74f, ASIDE = 28f, CROWN = 46f;
    private static readonly Color own = new(64, 176, 255), other = new(255, 98, 72);

    protected override void Build(Rect root, DuelBadge badge)
    {
        new StickerLayout("raceFlag", "stickerDuel", orFirst: false).Dress(root, badge);

        // The badge stays when the time is up, because the result is still to be shown.
        badge.hideWhenTimerEnded = false;
        badge.ring = root.Area().Sized(144f, 144f).At(Spot.Top).Hidden();
        badge.ring.SiblingIndex = 1;
        Image plate = badge.ring.Image("stickerDuel").Sized(144f, 144f).At(Spot.Middle);
        plate.IgnoresPresses = true;
        (badge.rival, badge.otherCrown) = AddFace(badge.ring, ASIDE);
        (badge.player, badge.ownCrown) = AddFace(badge.ring, -ASIDE);
        for (int i = 0; i < DuelBadge.BEADS; i++)
        {
            badge.own.Add(AddBead(badge.ring, i, -1f, own));
            badge.other.Add(AddBead(badge.ring, i, 1f, other));
        }

        badge.flag = badge.ring.Image("raceFlag").Sized(46f, 37f).At(Spot.Top, y: -14f);
        badge.flag.IgnoresPresses = true;
        Rect chip = badge.wins = root.Chip().At(Spot.TopRight, -66f, -6f).Hidden();
        if (isStreak)
            chip.Image("streak").Sized(FLAME, FLAME);
        badge.stepsCounter = chip.Text("", Look.Caption with { Size = 30f });
        badge.infoButton = root.InfoCorner();
    }

    private static (Card Face, Image Crown) AddFace(Rect ring, float x)
    {
        Card face = ring.Face(FACE).At(Spot.Middle, x, 4f);
        Image crown = face.Image("crown").Sized(CROWN, CROWN).At(Spot.Top, y: -CROWN * 0.62f).PopsIn().Hidden();
        foreach (Image part in (Image[])[face.SceneObject.Get<Image>()!, face.image!, crown])
            part.IgnoresPresses = true;
        return (face, crown);
    }

    private static Image AddBead(Rect ring, int index, float side, Color color)
    {
        // The beads lead from the time at the bottom up to the flag.
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(180f - 46f - index * 20f));
        Image rim = ring.Image("dot").Sized(BEAD, BEAD).At(Spot.Middle, side * sin * RADIUS, cos * RADIUS + 2f);
        Image bead = rim.Image("dot").Sized(BEAD - 9f, BEAD - 9f).At(Spot.Middle);
        (rim.IgnoresPresses, bead.IgnoresPresses) = (true, true);
        bead.Color = color;
        return bead;
    }
}
