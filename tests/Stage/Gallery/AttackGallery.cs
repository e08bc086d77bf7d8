using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>An attack, some time after the shot. A strip of pictures continues from there.</summary>
/// <param name="target">The number of the building that the player attacks; 0 for none.</param>
internal abstract class AttackGallery(AttackState result, int target = 0, float seconds = 0f, int level = 10, string? tutorialItem = null)
    : CanvasLayout<AttackMoment>
{
    protected override void Build(Rect root, AttackMoment moment)
    {
        moment.screen = root.Fill().Add(new AttackMiniGameLayout());
        moment.screen.popUps = root.Area().Fill().With<Popups>();
        (moment.game, moment.target, moment.seconds) = (new SampleAttack(result, level, tutorialItem: tutorialItem), target, seconds);
    }
}

internal sealed class AttackMoment : Component, ITakesItsTime
{
    [SceneData] internal AttackMiniGame screen = null!;
    [SceneData] internal SampleAttack game = null!;
    [SceneData] internal int target;
    [SceneData] internal float seconds;

    public async Task GetReady()
    {
        await game.Start(new RaidTerms(Bet: 5, PlayerName: "Ella", PlayerFace: "fox"));
        await screen.RenderUI(game);
        await Clock.GameDelay(1f);
        if (target > 0)
            screen.stage.Island!.Items[target - 1].button.Click();
        if (seconds > 0f)
            await Clock.GameDelay(seconds);
    }
}

[Asset("attackChoice", Label = "Gallery")]
internal sealed class AttackChoice() : AttackGallery(AttackState.HitIslandItem);

[Asset("attackChoiceMeadow", Label = "Gallery")]
internal sealed class AttackChoiceOnTheMeadow() : AttackGallery(AttackState.HitIslandItem, level: 1);

/// <summary>A high building stands before another one here.</summary>
[Asset("attackChoiceWinter", Label = "Gallery")]
internal sealed class AttackChoiceInWinter() : AttackGallery(AttackState.HitIslandItem, level: 6);

[Asset("attackTutorial", Label = "Gallery")]
internal sealed class AttackTutorial() : AttackGallery(AttackState.HitIslandItem, level: 1, tutorialItem: "island_1_item_3");

[Asset("attackHit", Label = "Gallery")]
internal sealed class AttackHit() : AttackGallery(AttackState.HitIslandItem, target: 4, seconds: 3.4f);

[Asset("attackHitMoving", Label = "Gallery")]
internal sealed class AttackHitMoving() : AttackGallery(AttackState.HitIslandItem, target: 4);

[Asset("attackShield", Label = "Gallery")]
internal sealed class AttackShield() : AttackGallery(AttackState.HitShield, target: 4, seconds: 3f);

[Asset("attackShieldMoving", Label = "Gallery")]
internal sealed class AttackShieldMoving() : AttackGallery(AttackState.HitShield, target: 4);
