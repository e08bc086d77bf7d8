using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class TimeTurnsShould : IDisposable
{
    private const int HOUR = 3600;

    private readonly HeadlessGame game = new(typeof(Sticker).Assembly);

    /// <summary>Only two countdowns are shown at a time: the one that ends next, and one of the others in turn.</summary>
    [Fact]
    public void ShowTheNextToEndAndTheOthersInTurn()
    {
        Rect board = game.Host.Scenes.Active.AddCanvas("Canvas").Column();
        board.With<TimeTurns>();
        int[] hours = [2, 30, 50, 12];
        Sticker[] stickers = [.. hours.Select(_ => board.Add(new StickerLayout()))];
        foreach ((Sticker sticker, int left) in stickers.Zip(hours))
            sticker.Render(new() { ["id"] = $"{left}", ["show_timer"] = true, ["seconds_remaining"] = left * HOUR });

        HashSet<int> seen = [];
        game.Run(1.5f);
        for (int turn = 0; turn < 3; turn++)
        {
            int[] shown = [.. hours.Where((_, i) => stickers[i].internalTimer!.SceneObject.Get<CanvasGroup>()!.Alpha == 1f)];
            Assert.Equal(2, shown.Length);
            seen.UnionWith(shown);
            game.Run(TimeTurns.SECONDS);
        }

        Assert.Equal(hours.Order(), seen.Order());
    }

    public void Dispose() => game.Dispose();
}
