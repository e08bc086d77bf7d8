namespace Kestrane.Ombrix;

/// <summary>The characters' tab: an animal on its pillar, its name above it, and all faces at the lower edge.</summary>
[Asset("charactersPage")]
internal sealed class CharacterSelectionLayout : CanvasLayout<CharacterSelectionPage>
{
    /// <summary>The height of the row of faces; the tabs' countdowns take up a part of it.</summary>
    public const float ROW_HEIGHT = 250f;
    private const float COUNTDOWNS = 36f;

    protected override void Build(Rect root, CharacterSelectionPage page)
    {
        root.Fill();
        CharacterPageUIManager pages = page.characterPageUIManager = root.Area().Fill().With<CharacterPageUIManager>();
        pages.stage = root.SceneObject.Scene.Add(new CastStageLayout(root));

        page.nameBanner = root.Banner("", "ribbonAnimal", 560f, out page.nameText).At(Spot.Top, y: 148f).PopsIn();

        Rect next = root.Row(gap: 12f, padding: new(20f, 4f, 24f, 10f)).Background("chip").At(Spot.Bottom, y: ROW_HEIGHT - 40f).Hidden();
        page.unlockBadge = next.With<CharacterUnlockBadge>();
        Image face = next.Image("unknown").Sized(52f, 52f);
        page.unlockBadge.characterTab = face.With<Card>();
        (page.unlockBadge.characterTab.image, page.unlockBadge.characterTab.lockColor) = (face, new Color(6, 48, 56, 190));
        page.unlockBadge.tillUnlockText = next.Text("", Look.Caption);

        page.OnLiveopEnded.Add(() =>
        {
            // No message if the player has won the animal.
            if (pages.characterPage is { Challenge.IsFinished: false })
                root.Shout("Time's up!", Weight.Remark);
        });
        page.tabTemplate = new CharacterTabLayout();
        Rect faces = root.Area().Dock(Side.Bottom, ROW_HEIGHT);
        page.tableScroller = faces.Scroll(isHorizontal: true).Fill();
        faces.With<WholeRow>().view = page.tableScroller;
        page.tabRow = page.tableScroller.Content.Row(gap: 8f, padding: new(32f, 0f, 32f, COUNTDOWNS));
        (page.delayBeforeDestroyingPage, page.scrollToItemAnimationCurve) = (0.08f, Curve.OutQuad);
    }
}
