/*
 * Builds an island's page with its progress bar, the top panel and the tabs, and copies the case
 * into IslandMoment, which fills and plays it. Buildings are numbered from 1 to 7: standing and
 * broken both count from the first building, and the growing ones follow those that stand.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The page of an island on which the first buildings are built.</summary>
internal abstract class IslandGallery(int level, int standing, int broken = 0, int buildAll = 0, int growing = 0, bool isBoosted = false)
    : CanvasLayout<IslandMoment>
{
    protected override void Build(Rect root, IslandMoment moment)
    {
        (moment.level, moment.standing, moment.broken, moment.buildAll) = (level, standing, broken, buildAll);
        (moment.growing, moment.isBoosted) = (growing, isBoosted);
        moment.page = root.Fill().Area().Fill(new(0f, 0f, 0f, 176f)).Add(new IslandPageLayout());
        moment.bar = moment.page.Add(new UnlockProgressLayout()).At(Place.IslandBar);
        root.Add(new TopPanelLayout()).At(Spot.TopLeft, 32f, 32f);
        root.Add(new MenuTabsLayout(root.Pages().Hidden()));
    }
}

[Asset("islandEmpty", Label = "Gallery")]
internal sealed class EmptyIsland() : IslandGallery(level: 1, standing: 0);

[Asset("islandHalfBuilt", Label = "Gallery")]
internal sealed class HalfBuiltIsland() : IslandGallery(level: 6, standing: 3);

/// <summary>
/// A buildAll above 0 shows the button for building several at once, and also raises the buildings'
/// original prices by a third.
/// </summary>
[Asset("islandBuildAll", Label = "Gallery")]
internal sealed class IslandToBuildAtOnce() : IslandGallery(level: 13, standing: 2, buildAll: 3);

[Asset("islandBrokenSale", Label = "Gallery")]
internal sealed class BrokenIslandWhileAllIsCheaper() : IslandGallery(level: 10, standing: 5, broken: 1, buildAll: 3);

/// <summary>
/// Buildings 1 and 2 stand, 3 and 4 are growing.
/// </summary>
[Asset("islandGrowing", Label = "Gallery")]
internal sealed class GrowingIsland() : IslandGallery(level: 7, standing: 2, growing: 2);

[Asset("islandBoosted", Label = "Gallery")]
internal sealed class BoostedIsland() : IslandGallery(level: 7, standing: 2, growing: 2, isBoosted: true);

/// <summary>
/// All seven stand, and 1 and 2 of them are broken.
/// </summary>
[Asset("islandBroken", Label = "Gallery")]
internal sealed class BrokenIsland() : IslandGallery(level: 10, standing: 7, broken: 2);

[Asset("islandComplete", Label = "Gallery")]
internal sealed class CompleteIsland() : IslandGallery(level: 14, standing: 7);
