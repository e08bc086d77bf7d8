/*
 * Loads the game scene and wires its board by hand to the given turns, without rewards. The order
 * matters: the board gets its managers first, then the character, then the level, and the scenery
 * last.
 */
using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>Opens the board without the rest of the game, ready to be played.</summary>
public static class SampleBoard
{
    public static async Task<GamePlayManager> Open(GameHost host, ITurnManager turns, int level = 1, string character = "Characters/Fox")
    {
        await host.Scenes.Load("Game");
        GamePlayManager board = host.Scenes.Find<GamePlayManager>()!;
        var noRewards = new GamePlayRewardsSequenceManager(new CollectableManager(null!, null!), host);
        board.Init(turns, new SlotManager(new TitleData(), new Catalog(new VCMultipliersData(), host)) { SpinTime = 1.2f }, noRewards);

        CharacterManager stand = host.Scenes.Find<CharacterManager>()!;
        await stand.SetCharacter(character);
        // The stand only has a current character once SetCharacter has finished, so the controller
        // takes it after the await.
        board.playerController.SetCharacter(stand.GetCurrentCharacter()!);
        await board.SetLevel(level);
        await ShowScenery(host, level);
        return board;
    }

    private static async Task ShowScenery(GameHost host, int level)
    {
        var data = (await host.Assets.Load<EnvironmentData>("EnvironmentData"))!;
        IReadOnlyList<AssetInfo> scenery = data.FindLevelEnvironment(level).EnvironmentAssets;
        // All pieces load side by side, and the view renders only when the last one is there.
        await Task.WhenAll(scenery.Select(piece => piece.Load(host.Assets)));
        new EnvironmentView(host).Render(scenery);
    }
}
