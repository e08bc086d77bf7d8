using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Ui;

public sealed class PackShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(Pack).Assembly);
    private readonly Pack pack;
    private readonly SampleCard[] cards;
    private readonly Task opening;

    public PackShould()
    {
        pack = game.Host.Scenes.Active.AddCanvas("Canvas").Add(new PackLayout());
        cards = [.. from rarity in (int[])[5, 1, 3] select pack.Add(new SampleCardLayout("coin", rarity))];
        opening = pack.Open(cards);
        game.Run(2f);
    }

    [Fact]
    public void ShowTheRarestLast()
    {
        game.Drag(pack, new Vector2(400f, 0f));
        game.RunUntil(() => cards[2].IsOpen);
        Assert.Equal((false, true), (cards[0].IsOpen, cards[1].IsOpen));

        game.RunUntil(() => opening.IsCompleted);
        Assert.True(cards[0].IsOpen);
    }

    [Fact]
    public void ShowAllCardsAtOnceWhenPressedAgain()
    {
        game.Click(pack);
        game.Run(0.5f);
        game.Click(pack);
        game.Run(1f);
        Assert.All(cards, card => Assert.True(card.IsOpen));
    }

    public void Dispose() => game.Dispose();
}
