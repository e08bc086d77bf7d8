using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

public sealed class JsonShould
{
    [Theory]
    [InlineData("""{"count":5,"name":"a","flag":true,"size":1.5,"list":[1,2]}""", 5, "a", true, 1.5, 2)]
    [InlineData("""{"count":"5","name":"a","flag":"True","size":"1.5","more":{"x":[1]}}""", 5, "a", true, 1.5, 0)]
    [InlineData("""{"count":5.0,"name":null,"flag":null,"size":null,"list":null}""", 5, "none", false, 0, 0)]
    [InlineData("{}", 3, "none", false, 0, 0)]
    public void ReadLeniently(string text, long count, string name, bool flag, double size, int entries)
    {
        Record record = Json.Read<Record>(text)!;

        Assert.Equal((count, name, flag, size, entries), (record.count, record.name, record.flag, record.size, record.list.Count));
    }

    [Fact]
    public void KeepKindsAndOrderOfFreeFormValues()
    {
        var values = Json.Read<Dictionary<string, object?>>("""{"b":9007199254740993,"a":1.5,"c":["x",{"d":null}],"e":false}""")!;

        Assert.Equal(["b", "a", "c", "e"], values.Keys);
        Assert.Equal(9007199254740993L, values["b"]);
        Assert.Equal(1.5, values["a"]);
        var list = Assert.IsType<List<object?>>(values["c"]);
        Assert.Equal("x", list[0]);
        Assert.Null(Assert.IsType<Dictionary<string, object?>>(list[1])["d"]);
        Assert.Equal("""{"b":9007199254740993,"a":1.5,"c":["x",{"d":null}],"e":false}""", Json.Write(values));
    }

    [Fact]
    public void KeepLargeNumbersWrittenAsText() =>
        Assert.Equal(9007199254740993L, Json.Read<Dictionary<string, long>>("""{"CN":"9007199254740993"}""")!["CN"]);

    private sealed class Record
    {
        public long count = 3;
        public string name = "none";
        public bool flag = false;
        public List<int> list = [];
        public double size { get; set; }
    }
}
