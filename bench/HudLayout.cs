/*
 * Fills the screen with a fixed, crowded set of widgets as a drawing load. Build lays out the
 * counters at the top, the badges on both sides and the build button with its sparks, and hands
 * the panel at the bottom to AddWorkshop for a long list and a dense grid of pictures. Texts and
 * counts are constants or follow from a loop's index, so each build asks for the same content.
 */
namespace Kestrane.Bench;

/// <summary>Counters, badges, an open workshop and whatever else can lie over the board at once.</summary>
internal sealed class HudLayout : CanvasLayout<Breath>
{
    private static readonly Color ink = new(18, 52, 92), brown = new(107, 63, 29);
    private static readonly TextStyle heading = new("LilitaOne", 64f, Color.White) { Outline = brown, OutlineWidth = 6f };
    private static readonly TextStyle number = new("LilitaOne", 46f, Color.White) { Outline = ink, OutlineWidth = 4f };
    private static readonly TextStyle small = new("LilitaOne", 34f, Color.White) { Outline = ink, OutlineWidth = 3f };
    private static readonly TextStyle name = new("LilitaOne", 42f, brown) { Align = Spot.Left };
    private static readonly TextStyle body = new("Fredoka", 31f, new Color(172, 122, 78)) { Align = Spot.Left };
    private static readonly ButtonStyle green = new("buttonGreen", number);

    /// <summary>
    /// Rows and album pick from these by the remainder of their index, so the ninth entry shows the
    /// hammer again.
    /// </summary>
    private static readonly string[] pictures = ["hammer", "gem", "heart", "coin", "gift", "key", "crown", "clover"];

    protected override void Build(Rect screen, Breath view)
    {
        screen.Fill();
        Rect top = screen.Row(gap: 24f, align: Spot.Left).Dock(Side.Top, 112f, inset: 24f);
        foreach ((string picture, string amount) in new[] { ("coin", "12,480"), ("gem", "365"), ("heart", "18") })
        {
            Rect chip = top.Row(gap: 12f, padding: new(8f, 4f, 32f, 12f)).Background("chip");
            chip.Image(picture).Sized(76f, 76f);
            chip.Text(amount, number);
        }

        // Both sides share one layout and differ only in corner and pictures, three badges each.
        foreach (Spot side in new[] { Spot.TopLeft, Spot.TopRight })
        {
            Rect badges = screen.Column(gap: 20f).At(side, 28f, 180f);
            foreach (string picture in side == Spot.TopLeft ? new[] { "gift", "clover", "calendar" } : ["crown", "key", "balloon"])
            {
                Rect badge = badges.Area().Sized(128f, 148f);
                badge.Image(picture).Sized(120f, 120f).At(Spot.Top);
                badge.Text("2h 14m", small).At(Spot.Bottom);
            }
        }

        AddWorkshop(screen.Area().Dock(Side.Bottom, 760f, inset: 20f).Background("panel"));
        Image build = screen.Image("build").Sized(264f, 272f).At(Spot.BottomRight, 48f, 660f);
        // Burst, rate and maximum are all 200, so that there are plenty of sparks from the start
        // and new ones keep coming. The settings are made before Play is called.
        Particles sparks = build.Particles("spark", burst: 200);
        (sparks.Rate, sparks.MaxCount, sparks.Speed, sparks.Spread, sparks.Gravity) = (200f, 200, 260f, 180f, 0f);
        (sparks.Size, sparks.Color, sparks.IsGlowing, sparks.PlaysWhenShown) = (26f, new Color(255, 196, 92), true, true);
        sparks.Play();
        build.Text("BUILD", heading).At(Spot.Bottom, y: 8f);
    }

    private static void AddWorkshop(Rect panel)
    {
        panel.Text("Workshop", heading).At(Spot.TopLeft, 56f, 28f);
        ScrollView list = panel.Scroll().Fill(new(40f, 360f, 40f, 44f));
        Rect rows = list.Content.Column(gap: 12f).Dock(Side.Top, 0f);
        // Forty rows of 132 with gaps of 12 are 40 * 132 + 39 * 12 = 5,748 high, far more than the
        // panel's 760, so most of them lie outside the visible part of the list.
        for (int i = 0; i < 40; i++)
        {
            Rect row = rows.Row(gap: 20f, padding: new(24f, 12f, 24f, 16f)).Sized(920f, 132f).Background("row");
            row.Image(pictures[i % pictures.Length]).Sized(88f, 88f);
            Rect words = row.Column(align: Spot.Left).Grow();
            words.Text(i % 2 == 0 ? "Stronger planks" : "Crystal polish", name);
            // Level and reach grow with the index: the first row says level 4 and +5%, the last
            // one level 43 and +83%.
            words.Text($"Level {i + 4} · +{5 + i * 2}% reach", body);
            // Prices run from 120 to 120 + 39 * 35 = 1,485, so the buttons differ in their text.
            row.Button($"{120 + i * 35}", green).Sized(220f, 100f);
        }

        // Small things as they fill an album page, so that there are as many as there can ever be.
        Rect album = panel.Grid(columns: 31, gap: 2f, padding: 12f).At(Spot.Top, y: 124f).Background("card");
        // 217 pictures are exactly seven full rows of 31. A change to the number of columns needs
        // a new count here to keep the last row full.
        for (int i = 0; i < 217; i++)
            album.Image(pictures[i % pictures.Length]).Sized(26f, 26f);
    }
}
