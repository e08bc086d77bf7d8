using Kestrane.Tolvik;

namespace Kestrane.Tests.DevTools;

public class GridMatrixShould
{
    private static readonly string[] fillers = [.. Enumerable.Range(1, 9).Select(number => $"filler {number}")];

    private readonly Random luck = new(HeadlessGame.Seed);

    /// <summary>With each template the player must see what was won, and nothing that looks like more.</summary>
    [Fact]
    public async Task ShowWhatWasWonWithEachOfItsTemplates()
    {
        await GridMatrix.LoadConfigurations();
        Assert.NotEmpty(GridMatrix.MatrixData);
        foreach ((string key, List<string> templates) in GridMatrix.MatrixData)
        {
            string[] shape = key.Split('_');
            Dictionary<string, int> prizes = shape[0].Where(count => count != '0').Index()
                .ToDictionary(prize => $"prize {prize.Index}", prize => prize.Item - '0');
            string? single = shape[1] == "1" ? "single" : null;
            foreach (string template in templates.Append(""))
            {
                var grid = new Grid(fillers, single, shape[2] == "1" ? ["teaser"] : null, new(prizes), luck);
                Dictionary<int, Queue<string>> columns = grid.GetMatrix(template);
                Assert.All(columns.Values, column => Assert.Equal(3, column.Count));

                Dictionary<string, int> seen = columns.Values.SelectMany(column => column).CountBy(type => type).ToDictionary();
                Assert.All(prizes, prize => Assert.Equal(prize.Value, seen[prize.Key]));
                Assert.Equal(single == null ? 0 : 1, seen.GetValueOrDefault("single"));
                Assert.Equal(shape[2] == "1" && single == null, seen.ContainsKey("teaser"));
                Assert.All(seen.Where(type => !prizes.ContainsKey(type.Key)), type => Assert.InRange(type.Value, 1, 2));
            }
        }
    }

    [Theory]
    [InlineData("ABCDEFGHIABCDEF", "3 3 3 3 3")]
    [InlineData("ABCDEFGHIABCDEFG", "3 3 3 3 3")]
    [InlineData("ABCDEFGHIABC", "3 3 2 2 2")]
    [InlineData("A", "0 0 0 0 0")]
    public void DealTheCellsInRowsOfFive(string letters, string expected) => Assert.Equal(
        expected, string.Join(' ', new Grid(fillers, null, null, null, luck).GetMatrix($"{letters}||||||||").Values.Select(column => column.Count)));

    [Fact]
    public void RefuseWhatATemplateCantShow() =>
        Assert.Throws<InvalidOperationException>(() =>
            new Grid(fillers, null, null, new() { ["prize"] = 4 }, luck).GetMatrix("AAABBCCDDEEFFGG||||||||A3"));
}
