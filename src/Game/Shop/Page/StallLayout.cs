using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A stall with an awning. It gets as many shelves as its items need.</summary>
/// <param name="id">The tag of the stall's items.</param>
internal sealed class StallLayout(string id, string name, string sign, string awning, ILayout<StoreItem> goods) : CanvasLayout<StoreSection>
{
    private const int GOODS_ON_A_SHELF = 2;
    private const float WIDTH = 1048f, GAP = 16f, AWNING = 152f, FOOT = 44f;

    protected override void Build(Rect root, StoreSection section)
    {
        section.id = id;
        root.Image("stall").Fill(new(10f, 70f, 10f, 0f));
        Rect stock = root.Column(gap: GAP).At(Spot.Top, y: AWNING);
        List<Rect> shelves = [];
        section.shelf = AddShelf();
        AddLock(section);
        section.add = () =>
        {
            if (section.storeItems.Count == shelves.Count * GOODS_ON_A_SHELF)
                AddShelf();
            return shelves[^1].Add(goods).Grow().Hidden();
        };
        section.OnStocked.Add(Extend);
        Extend(0);

        Rect head = root.Image(awning).At(Spot.Top).Row(gap: 12f).At(Spot.Top, y: 4f);
        head.Image(sign).Sized(72f, 72f);
        head.Text(name, Look.HeadingOnColor);

        Rect AddShelf()
        {
            shelves.Add(stock.Row(gap: GAP).Sized(WIDTH - 80f, StoreItemLayout.HEIGHT));
            return shelves[^1];
        }

        void Extend(int count)
        {
            int filled = Math.Max(1, (count + GOODS_ON_A_SHELF - 1) / GOODS_ON_A_SHELF);
            shelves.ShowFirst(filled);
            root.Sized(WIDTH, AWNING + FOOT + filled * (StoreItemLayout.HEIGHT + GAP) - GAP);
        }
    }

    /// <summary>Shown in place of all items while the section is locked.</summary>
    private static void AddLock(StoreSection section)
    {
        Rect card = section.shelf.Row(gap: 28f, padding: new(40f, 0f, 40f, 0f)).Grow().Background("cardGrey").Hidden();
        card.Image("lock").Sized(150f, 150f);
        Label when = card.Text("", Look.Heading);
        section.storeSectionLock = card.With<Interactable>();
        section.storeSectionLock.OnLock.Add(() =>
        {
            when.Text = string.Format(CultureInfo.InvariantCulture, "Opens on island {0}", section.UnlockLevel);
            card.Show();
        });
        section.storeSectionLock.OnUnlock.Add(card.Hide);
    }
}
