using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Shop;

/// <summary>Many purchases by a player who presses any button there is, on a connection that fails now and then.</summary>
public sealed class StoreSoakShould
{
    private const string CALLS = "/v2/rpc/";

    private static readonly string[] calls = ["PurchaseWithVC", "FetchStoreItemIds", "FetchStoreItemsByIds"];

    private readonly FaultyNetwork network = new();
    private readonly Queue<string> story = [];
    private readonly Random luck;

    public StoreSoakShould() => luck = new Random(HeadlessGame.Seed);

    [Fact]
    public void NeverBlockAnythingAndLeaveEqualBooks()
    {
        int purchases = Length.Of(brief: 60, full: 1000);
        using var game = new PlayedStore(player => player.Balances["GM"] = 400, network);
        game.ExpectsErrors = true;
        game.Open();
        game.Shop.OnPurchaseEnded += (item, end) => Note($"{item.ID}: {end}");
        for (int purchase = 1; purchase <= purchases; purchase++)
        {
            try
            {
                Buy(game);
            }
            catch (Exception failure)
            {
                throw new InvalidOperationException(
                    $"Purchase {purchase} with luck {HeadlessGame.Seed}:\n{string.Join("\n", story)}\n{string.Join("\n", game.Errors.TakeLast(3))}",
                    failure);
            }
        }
    }

    private void Buy(PlayedStore game)
    {
        if (luck.Next(4) == 0)
            BuyOffer(game);
        else
            BuyGoods(game);

        if (luck.Next(8) == 0)
            game.Leave(luck.Next(1, 20));

        game.RunToEnd();
        network.RefusedPath = null;
        game.AssertEqualBooks();
        if (luck.Next(12) == 0)
            Earn(game);
    }

    private void BuyOffer(PlayedStore game)
    {
        string id = PlayedStore.Offers[luck.Next(PlayedStore.Offers.Length)];
        game.RunUntil(() => game.Shop.GetShop.FindShopItem(id) != null);
        Button button = game.OpenOffer(id);
        Break();
        game.Press(button);
        for (int i = luck.Next(3); i > 0; i--)
            button.Click();
        game.Release();
        game.Run(0.5f);
        if (game.Router.popUps.OpenPopups.OfType<ConfirmationItemPopUp>().FirstOrDefault() is { } question)
            game.Click(luck.Next(5) > 0 ? question.finalFinishButton : question.closeFinishNowButton);
        game.RunToEnd();
        game.Open();
    }

    private void BuyGoods(PlayedStore game)
    {
        string[] goods = [.. PlayedStore.Goods
            .Where(id => game.Find(id)?.clickButton is { SceneObject.IsActiveInScene: true, IsInteractable: true })];
        string id = goods[luck.Next(goods.Length)];
        Break();
        game.Watching.StaysToTheEnd = luck.Next(3) > 0;
        game.Press(id, saysYes: luck.Next(5) > 0, times: luck.Next(1, 4));
    }

    private void Break()
    {
        int hits = 0;
        string call = CALLS + calls[luck.Next(calls.Length)];
        bool HitsOnce(HttpRequestMessage request) => request.RequestUri!.AbsolutePath == call && Interlocked.Increment(ref hits) == 1;
        int fault = luck.Next(10);
        network.RefusedPath = fault == 0 ? call : null;
        network.LosesAnswer = request => fault == 1 && HitsOnce(request);
        network.GarblesAnswer = request => fault == 2 && HitsOnce(request);
        Note(fault switch { 0 => $"refused {call}", 1 => $"lost {call}", 2 => $"garbled {call}", _ => "a good line" });
    }

    private static void Earn(PlayedStore game)
    {
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["GM"] += 200);
        game.Player.AddVirtualCurrency(new Dictionary<string, long> { ["GM"] = 200 });
        game.Router.topPanel.gems.IncreaseValueInstantly(200);
    }

    private void Note(string what)
    {
        story.Enqueue(what);
        if (story.Count > 12)
            story.Dequeue();
    }
}
