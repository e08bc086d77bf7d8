using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal sealed class StoreMoment : Component, ITakesItsTime
{
    [SceneData] internal StorePage page = null!;
    [SceneData] internal TopPanel balances = null!;
    [SceneData] internal MenuTabs tabs = null!;
    [SceneData] internal float scrolled;
    [SceneData] internal bool isGiftTaken;

    public async Task GetReady()
    {
        balances.Init(new Dictionary<string, long> { ["CN"] = 184_300, ["GM"] = 120, ["XP"] = 48, ["SH"] = 2 });
        MenuTab tab = tabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!;
        tab.Select(dummyClick: false);
        if (!isGiftTaken)
            tab.ShowBadge(1);

        page.Render(
            [
                Sample("daily", "gem", "GM", 5, price: 0, isTaken: isGiftTaken),
                new(Sample("daily", "step", "ST", 10, price: 0))
                {
                    ["is_ad"] = true,
                    ["availability"] = 3,
                    ["usages"] = 1,
                    ["buy_button_text"] = "Postcard",
                },
                Sample("steps", "step", "ST", 50, 25),
                new(Sample("steps", "step", "ST", 150, 55, isHeap: true)) { ["sale_percent"] = 25, ["sale_old_amount"] = 120 },
                new(Sample("steps", "step", "ST", 300, 110, isHeap: true)) { ["availability"] = 1, ["usages"] = 1 },
                Sample("coins", "coins", "CN", 70_000, 10),
                Sample("coins", "chestGold", "CN", 350_000, 45),
            ],
            playerLevel: 10, new Dictionary<string, int> { ["cardPack"] = 12 }, showTos: true);
        page.OnSaleActive.Raise();
        page.RenderOffer(OfferSamples.Describe("choice", price: 45, before: 0, new(OfferSamples.Goods(("ST", 50), ("CN", 105_000)))
        {
            ["PackTicket"] = SamplePictures.Prize("packSmall", 1)
        }));
        await Clock.Delay(0.5f);
        page.scrollRect.Position = new Vector2(0f, 1f - scrolled);
        await Clock.Delay(0.5f);
    }

    private static Dictionary<string, object?> Sample(
        string section, string picture, string kind, long amount, long price, bool isHeap = false, bool isTaken = false)
    {
        List<Dictionary<string, object?>> images = SamplePictures.Only(isHeap ? "heap" : "goods", picture);
        return new()
        {
            ["id"] = $"{kind}_{amount}",
            ["tag_type"] = section,
            ["is_ad"] = false,
            ["is_real_money"] = false,
            ["is_free"] = price == 0,
            ["cost"] = null,
            ["free_text"] = null,
            ["availability"] = price == 0 ? 1 : 0,
            ["usages"] = isTaken ? 1 : 0,
            ["seconds_remaining"] = 26_000,
            ["display_name"] = "",
            ["sale_percent"] = 0,
            ["sale_old_amount"] = 0,
            ["virtual_currency"] = new Dictionary<string, long> { ["GM"] = price },
            ["dynamicImages"] = images,
            ["prizes"] = new Dictionary<string, object?> { [kind] = amount },
        };
    }
}
