using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The season pass at a certain moment.</summary>
internal sealed class PassMoment : Component, ITakesItsTime
{
    [SceneData] internal PassPopup vine = null!;
    [SceneData] internal PassPopup.PassPopupViewModel pass = null!;
    [SceneData] internal Func<PassPopup, Task>? play;

    public async Task GetReady()
    {
        // As in the game, the view is filled before it is shown.
        await vine.Render(pass);
        vine.Show();
        await Clock.Delay(play == null ? 1f : Gestures.POP_SECONDS);
        if (play != null)
            Play(play).Forget("Playing a moment of the vine");
    }

    private async Task Play(Func<PassPopup, Task> moment)
    {
        await Clock.Delay(0.4f);
        await moment(vine);
    }
}

internal abstract class PassGallery(PassPopup.PassPopupViewModel pass, Func<PassPopup, Task>? play = null) : CanvasLayout<PassMoment>
{
    protected override void Build(Rect root, PassMoment moment)
    {
        (moment.pass, moment.play) = (pass, play);
        moment.vine = root.Fill().Add(new PassPopupLayout()).Fill().Hidden();
    }
}

[Asset("passVine", Label = "Gallery")]
internal sealed class PassVineGallery() : PassGallery(PassSamples.Describe(missions: 8, score: 416, isGold: false));

[Asset("passStart", Label = "Gallery")]
internal sealed class PassStartGallery() : PassGallery(PassSamples.Describe(missions: 0, score: 120, isGold: false));

[Asset("passBank", Label = "Gallery")]
internal sealed class PassBankGallery() : PassGallery(PassSamples.Describe(missions: 23, score: 620, isGold: true));

/// <summary>Nothing is left to reach.</summary>
[Asset("passComplete", Label = "Gallery")]
internal sealed class PassCompleteGallery() : PassGallery(PassSamples.Describe(missions: 40, score: 1000, isGold: true) with
{
    IsComplete = true,
    NextPrize = new Dictionary<string, object?>(),
});

/// <summary>A pass with an odd number of leaves and with several presents on each side. In a film, one leaf shows its presents.</summary>
[Asset("passShort", Label = "Gallery")]
internal sealed class PassShortGallery() : PassGallery(PassSamples.DescribeShort(), vine =>
{
    vine.vine.leaves[3].golden.clickButton!.Click();
    return Task.CompletedTask;
});

/// <summary>The first opening of the pass, at which the view moves from the honey pot down to the player.</summary>
[Asset("passTour", Label = "Gallery")]
internal sealed class PassTourGallery()
    : PassGallery(PassSamples.Describe(missions: 1, score: 20, isGold: false, isSeen: false), _ => Task.CompletedTask);

[Asset("passGrow", Label = "Gallery")]
internal sealed class PassGrowGallery()
    : PassGallery(PassSamples.Describe(missions: 9, score: 60, isGold: false, seenLeaves: 7), _ => Task.CompletedTask);

[Asset("passClaim", Label = "Gallery")]
internal sealed class PassClaimGallery() : PassGallery(PassSamples.Describe(missions: 8, score: 416, isGold: false), async vine =>
{
    foreach (int leaf in (int[])[6, 7])
    {
        vine.Take(leaf, isPremium: false);
        await vine.Clock.Delay(0.3f);
    }
});

[Asset("passGold", Label = "Gallery")]
internal sealed class PassGoldGallery() : PassGallery(PassSamples.Describe(missions: 8, score: 416, isGold: false), vine => vine.TurnGolden());
