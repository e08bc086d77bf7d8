/*
 * Fills the popups that sell something: single offers, rows of crates, exchanges and a postcard.
 * Describe gives the base dictionary of an offer, priced in GM, and DescribePiece extends it for
 * one section of a multi-part offer. Methods then add or overwrite keys before they call Render,
 * so changes must come first. Goods turns names into prizes: a name of two letters keeps its plain
 * amount, a longer one becomes a picture with an amount. A name given twice to Goods throws,
 * because it becomes a dictionary key.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class OfferSamples
{
    /// <summary>
    /// The time left on each offer that Describe builds: 2 hours, 34 minutes and 10 seconds.
    /// </summary>
    private const int SECONDS = 9_250;

    /// <summary>
    /// The earlier cost of 60 is above zero, so Describe writes it out as "60"; the offers that
    /// pass 0 get an empty text instead. "packLarge" is longer than two letters and so becomes a
    /// picture.
    /// </summary>
    [Sample("commercial")]
    [Sample("heroOffer")]
    public static void Fill(CommercialPopup popup) =>
        popup.Render(Describe(
            "fresh", price: 45, before: 60, Goods(("ST", 50), ("CN", 105_000), ("packLarge", 1))), timer: null).Forget("Filling an offer");

    [Sample("mes")]
    public static void FillOfMarket(MarketOfferPopup popup)
    {
        // Describe prices in GM, so the whole price dictionary is replaced by one in MA. The 25 is
        // written twice and should stay the same. With a balance of 18 the player is 7 short.
        Dictionary<string, object?> offer = Describe("tokens", price: 25, before: 0, Goods(("ST", 50), ("GM", 20)));
        (offer["virtual_currency"], offer["vc_balance"]) =
            (new Dictionary<string, long> { ["MA"] = 25 }, new Dictionary<string, long> { ["MA"] = 18 });
        popup.Render(offer, timer: null).Forget("Filling an offer");
    }

    /// <summary>An offer to buy the gold pass afterwards, with all its prizes.</summary>
    [Sample("last_chance")]
    public static void FillLastChance(CommercialPopup popup) => popup.Render(Describe("gold", price: 400, before: 0, Goods(
        ("CN", 2_900_000), ("ST", 220), ("GM", 160), ("packMedium", 1),
        ("packLarge", 2), ("rocket", 30), ("ticket", 1))), timer: null).Forget("Filling an offer");

    [Sample("commercial_keep_playing")]
    [Sample("commercial_keep_playing_lite_mode")]
    public static void FillEnergy(KeepPlayingOffer popup)
    {
        popup.tomorrow.Show();
        popup.Render(Describe("energy", price: 25, before: 0, Goods(("ST", 60))), timer: null).Forget("Filling an offer");
    }

    [Sample("limitedOffer")]
    public static void FillLimited(LimitedOfferPopup popup)
    {
        Dictionary<string, object?> offer = Describe("few", price: 30, before: 0, Goods(("GM", 80), ("ST", 20)));
        // These keys are not part of what Describe returns, so only this kind of offer carries
        // them. The formats have a placeholder for a number: a bonus of 20 in "+{0}%" reads
        // "+20%".
        offer["remaining_purchase_count"] = 3;
        offer["seconds_before_availability_reduction"] = 3_600;
        (offer["availability_display_format"], offer["bonus_value_display_format"], offer["bonus_value"]) = ("{0} left", "+{0}%", 20);
        (offer["show_counter"], offer["vc_balance"], offer["show_progress_bar"]) = (true, new Dictionary<string, long> { ["MA"] = 18 }, true);
        offer["buy_button_text"] = "Grab it!";
        popup.Render(offer, timer: null).Forget("Filling an offer");
    }

    /// <summary>An offer of seven crates, of which two are taken.</summary>
    [Sample("cratesPopup")]
    public static void FillCrates(MultiOfferPopup popup)
    {
        (long Price, string Kind, long Amount)[] crates =
            [(0, "ST", 10), (12, "CN", 105_000), (0, "CN", 14_000), (4, "packSmall", 1), (0, "ST", 5), (8, "packMedium", 1), (20, "ST", 50)];
        // The position serves as the section number, and the first two crates are marked as taken.
        // Crates with a price of 0 become free through Describe.
        List<Dictionary<string, object?>> pieces = [.. crates
            .Select((crate, i) => DescribePiece(i, crate.Price, Goods((crate.Kind, crate.Amount)), i < 2))];
        // Follows the seven crates as section 7, which is why crates.Length is its number. It
        // costs nothing and holds two prizes.
        Dictionary<string, object?> grandPrize = DescribePiece(crates.Length, 0, Goods(("packLarge", 1), ("ticket", 1)), isTaken: false);
        (grandPrize["is_grand_prize"], grandPrize["show_progress_counter"]) = (true, true);
        // The 2s and the list [2] are written by hand to agree with the two taken crates: section
        // 2 is the first one still open. Change them along with the condition i < 2 above.
        popup.Render([.. pieces, grandPrize], timer: null, 2, 2, 0, showTos: false, [2], []).Forget("Filling an offer");
    }

    [Sample("luckyCratesPopup")]
    public static void FillLuckyCrates(MultiOfferPopup popup)
    {
        // Section 1 is earned by a task instead of bought. Its price of 0 also makes it free, and
        // its step is reached with 12 of 30 points.
        Dictionary<string, object?> task = DescribePiece(1, 0, Goods(("CN", 14_000)), isTaken: false);
        (task["is_task"], task["task_description"], task["task_score"], task["task_goal"], task["task_is_step_reached"]) =
            (true, "Use 30 energy", 12L, 30L, true);
        // Keep the pieces in the order of their section numbers. Section 0 is taken, so section 1,
        // the task, is the open one that Render is told about below.
        Dictionary<string, object?>[] pieces =
        [
            DescribePiece(0, 0, Goods(("ST", 3)), isTaken: true), task, DescribePiece(2, 14, Goods(("CN", 105_000)), isTaken: false),
            DescribePiece(3, 18, Goods(("ST", 40)), isTaken: false),
        ];
        // The pieces give 1, 2, 3 and 4 points. The task is the same object as in the array, so it
        // gets its 2 as well.
        for (int i = 0; i < pieces.Length; i++)
            pieces[i]["score_reward"] = i + 1;
        popup.Render([.. pieces], timer: null, 1, 1, 0, showTos: false, [1], []).Forget("Filling an offer");

        // The bar is filled separately from the pieces. Its only milestone, at 3, lies on the way
        // to the goal of 7.
        var prizes = new List<MilestoneBarData> { new(3, Goods(("ST", 3))) };
        popup.gaeBar!.Render(
            new Dictionary<string, object?>
            {
                ["currentMission"] = new Dictionary<string, object?> { ["goal"] = 7 },
                ["prizes"] = Goods(("ST", 8)),
                ["milestonesPrize"] = prizes,
            },
            1, timer: null, isReloaded: false, isWithDelay: false, isLock: false).Forget("Filling a bar");
    }

    [Sample("seasonalOfferPopup")]
    [Sample("animal_challenge_offer_popup")]
    public static void FillExchange(MultiOfferPopup popup)
    {
        // One method serves both popups. The id decides on the goods, on the currency of the
        // balance and on whether the price changes its currency.
        bool isAlbum = popup.id == "seasonalOfferPopup";
        (string Kind, long Amount, long Price)[] goods = isAlbum
            ? [("packSmall", 1, 30), ("packMedium", 1, 60), ("packLarge", 1, 120)] : [("AT", 4, 5), ("AT", 12, 14), ("AT", 24, 27)];
        List<Dictionary<string, object?>> pieces = [.. goods
            .Select((each, i) => DescribePiece(i, each.Price, Goods((each.Kind, each.Amount)), isTaken: false))];
        // DescribePiece makes pieces sequential. Here they can be taken in any order, so the flag
        // is turned off and Render gets all three sections as open.
        foreach (Dictionary<string, object?> piece in pieces)
        {
            (piece["is_sequential"], piece["show_counter"]) = (false, true);
            // With 74, the album's prices of 30 and 60 are within reach and 120 is not. The other
            // popup's prices are 5, 14 and 27.
            piece["vc_balance"] = new Dictionary<string, long> { [isAlbum ? "BS" : "AT"] = 74 };
            // Moves the number that Describe stored under GM to BS. The old dictionary is read
            // before the new one replaces it, so 30 GM becomes 30 BS. The other popup keeps its
            // prices in GM.
            if (isAlbum)
                piece["virtual_currency"] =
                    new Dictionary<string, long> { ["BS"] = ((IReadOnlyDictionary<string, long>)piece["virtual_currency"]!)["GM"] };
        }

        popup.Render(pieces, timer: null, 0, 0, 0, showTos: false, [0, 1, 2], []).Forget("Filling an offer");
    }

    /// <summary>An offer with several currencies. The player can pay the first two sections, and one of them would open another one.</summary>
    [Sample("tokenCratesPopup")]
    public static void FillTokenCrates(MultiOfferPopup popup)
    {
        (string Code, long Price)[] prices = [("MA", 20), ("MB", 45), ("MA", 300)];
        // The sections give 20, 40 and 60 ST. Their prices start out in GM and get their own
        // currencies in the loop below.
        List<Dictionary<string, object?>> pieces = [.. prices
            .Select((price, i) => DescribePiece(i, price.Price, Goods(("ST", 20 * (i + 1))), isTaken: false))];
        // Affordability is set by position and not computed. It agrees with the balances given
        // further down: 20 of 74 MA and 45 of 61 MB can be paid, 300 MA can't. Adjust the
        // condition when a price or balance changes.
        for (int i = 0; i < pieces.Count; i++)
        {
            pieces[i]["virtual_currency"] = new Dictionary<string, long> { [prices[i].Code] = prices[i].Price };
            (pieces[i]["isAffordable"], pieces[i]["is_limited_purchase_amount"], pieces[i]["purchase_limit"]) = (i < 2, true, 2);
        }

        (pieces[0]["is_blocker"], pieces[1]["is_big_prize"]) = (true, true);
        // An additional piece after the three sections, for 90 GM. Its id replaces "crate_3", and
        // it alone carries the balances of both currencies. Its section 3 is not in the list of
        // open ones.
        Dictionary<string, object?> all = DescribePiece(3, 90, Goods(("ST", 200)), isTaken: false);
        (all["id"], all["show_counter"], all["vc_balance"]) = ("crates_ba", true, new Dictionary<string, long> { ["MA"] = 74, ["MB"] = 61 });
        popup.Render([.. pieces, all], timer: null, 0, 0, 0, showTos: false, [0, 1, 2], []).Forget("Filling an offer");
    }

    [Sample("balloonOffer")]
    public static void FillBalloon(FloatingOffer popup)
    {
        Dictionary<string, object?> offer = Describe("balloon", price: 30, before: 0, Goods(("ST", 15)));
        (offer["show_counter"], offer["vc_balance"], offer["show_progress_bar"]) = (true, new Dictionary<string, long> { ["MA"] = 18 }, true);
        offer["buy_button_text"] = "Grab it!";
        // Overwrites the 0 that Describe sets, so three are available and none is used.
        offer["availability"] = 3;
        popup.Render(offer, timer: null).Forget("Filling an offer");
    }

    [Sample("postcardPopup")]
    public static void FillPostcard(PostcardPopup card) =>
        card.Render("Mina", "fox", "The sun is out, and my bridge holds. Come over!", card.Host.Assets.GetPicture("MenuIslands/Beach"));

    /// <summary>
    /// Copies the base offer and overwrites some of its keys. A taken piece has one usage against
    /// an availability of 1, an open one has none. The copy is shallow, so the prizes remain the
    /// dictionary that was passed in.
    /// </summary>
    private static Dictionary<string, object?> DescribePiece(int section, long price, Dictionary<string, object?> prizes, bool isTaken) =>
        new(Describe($"crate_{section}", price, before: 0, prizes))
        {
            ["multi_offer_id"] = "crates",
            ["section_id"] = section,
            ["is_sequential"] = true,
            ["availability"] = 1,
            ["usages"] = isTaken ? 1 : 0,
        };

    /// <summary>Returns the data of an offer, as views need them.</summary>
    public static Dictionary<string, object?> Describe(string id, long price, long before, Dictionary<string, object?> prizes) => new()
    {
        ["id"] = id,
        ["show_timer"] = true,
        ["seconds_remaining"] = SECONDS,
        ["store_type"] = "pack",
        ["virtual_currency"] = new Dictionary<string, long> { ["GM"] = price },
        ["cost_before_discount"] = before > 0 ? $"{before}" : "",
        ["is_free"] = price == 0,
        ["is_ad"] = false,
        ["is_real_money"] = false,
        ["availability"] = 0,
        ["usages"] = 0,
        ["sale_percent"] = 0,
        ["free_text"] = "",
        ["dynamicImages"] = new List<Dictionary<string, object?>>(),
        ["prizes"] = prizes,
    };

    /// <summary>Returns the goods by their names: currencies by their codes, others by their pictures.</summary>
    public static Dictionary<string, object?> Goods(params (string Kind, long Amount)[] goods) => goods.ToDictionary(
        each => each.Kind, each => (object?)(each.Kind.Length == 2 ? each.Amount : SamplePictures.Prize(each.Kind, each.Amount)));
}
