using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Prizes;

public sealed class PrizeDictionaryShould
{
    /// <summary>The texts and the values for reports that prizes of all kinds are turned into.</summary>
    [Theory]
    [InlineData(
        """{"CN":{"text":100},"ST":5,"PassMilestone":{"text":"2"},"SeasonPassPremiumTicket":{"Id":"x"}}""",
        """{"CN":{"text":100},"ST":{"text":5},"PassMilestone":{"text":2}}""",
        """{"CN":"100","ST":"5","PassMilestone":"2"}""")]
    [InlineData(
        """{"PackTicket":[{"dynamicImages":RED},{"dynamicImages":BLUE},{"dynamicImages":RED}],"SeasonalCard":{"id":"fox"}}""",
        """{"PackTicket":[{"dynamicImages":RED,"text":2},{"dynamicImages":BLUE,"text":1}],"SeasonalCard":[{"id":"fox"}]}""",
        """{"PackTicket":"2","SeasonalCard":"1"}""")]
    [InlineData(
        """{"MiniGameTicket":{"MiniGameType":"guessing"},"GameBoosterTicket":{"BoosterType":"bets","BoosterName":"Bet mania"}}""",
        """{"MiniGameTicket_guessing":{"MiniGameType":"guessing"},"GameBoosterTicket_bets":{"BoosterType":"bets","BoosterName":"Bet mania"}}""",
        """{"guessing":"1","Bet mania":"1"}""")]
    [InlineData(
        """{"GameBoosterTicket":[{"BoosterName":"Bets","text":30},{"BoosterName":"Loot","text":30}"""
            + """,{"BoosterName":"Loot","text":15},{"BoosterName":"Bets","text":5}]}""",
        """{"GameBoosterTicket":{"BoosterName":"Bets","text":35},"GameBoosterTicket_Loot":{"BoosterName":"Loot","text":45}}""",
        """{"GameBoosterTicket":"35","GameBoosterTicket_Loot":"45"}""")]
    [InlineData(
        """{"CN":{"text":100},"Gift":{"id":"Gift","dynamicImages":RED,"prizes":{"CN":{"text":50},"GM":{"text":3}}}}""",
        """{"CN":{"text":150},"Gift":[{"id":"Gift","dynamicImages":RED,"prizes":{"CN":{"text":50},"GM":{"text":3}}}],"GM":{"text":3}}""",
        """{"CN":"150","Gift":"1","GM":"3"}""")]
    public void SumUpWhatIsAlikeAndTellApartWhatIsNot(string prizes, string shown, string reported)
    {
        Dictionary<string, object?> input = Read(prizes);
        string before = Json.Write(input);
        Dictionary<string, object?> result = PrizeManager.CreatePrizeDictionary(input, setValue: true, includeGiftPrizes: true);
        Assert.Equal(Json.Write(Read(shown)), Json.Write(result));
        Assert.Equal(reported, Json.Write(PrizeManager.CreatePrizeAnalyticsDict(result, includeGiftPrizes: true)));
        Assert.Equal(before, Json.Write(input));
    }

    /// <summary>Reads prizes, with the lists of pictures in the type that catalog items have.</summary>
    private static Dictionary<string, object?> Read(string text)
    {
        Dictionary<string, object?> map = Json.Read<Dictionary<string, object?>>(text.Replace("RED", "\"red\"").Replace("BLUE", "\"blue\""))!;
        Dress(map);
        return map;
    }

    private static void Dress(Dictionary<string, object?> map)
    {
        foreach ((string key, object? value) in map.ToArray())
        {
            if (key == "dynamicImages")
                map[key] = new List<Dictionary<string, object?>> { new() { ["id"] = "currency_sprite", ["image_address"] = value } };
            foreach (object? inner in value as List<object?> ?? [value])
            {
                if (inner is Dictionary<string, object?> entry)
                    Dress(entry);
            }
        }
    }
}
