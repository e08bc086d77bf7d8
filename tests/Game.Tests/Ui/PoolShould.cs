using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class PoolShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(PoolManager).Assembly);

    public PoolShould() => game.Host.Assets.AddClasses(typeof(PoolShould).Assembly);

    [Theory]
    [InlineData(3, "0 1 0 1 0")]
    [InlineData(4, "0 1 2 0 1")]
    [InlineData(1, "0 0 0 0 0")]
    public void HandOutItsCopiesInTurn(int size, string expected)
    {
        PoolManager pool = game.Host.Scenes.Active.Add<PoolManager>("Pool");
        (pool.template, pool.NoOfObjectsToBeCreated) = (new MeadowTile(), size);

        List<SceneObject> seen = [];
        List<int> order = [];
        for (int i = 0; i < 5; i++)
        {
            SceneObject copy = pool.GetPoolObject();
            Assert.True(copy.IsActive);
            if (!seen.Contains(copy))
                seen.Add(copy);
            order.Add(seen.IndexOf(copy));
            copy.SetActive(i % 2 == 0);
        }
        Assert.Equal(expected, string.Join(' ', order));
    }

    [Fact]
    public async Task TakeTheTemplatesThatItLoadedInTheirOrder()
    {
        DynamicPoolableManager pool = game.Host.Scenes.Active.Add<DynamicPoolableManager>("Pool");
        await pool.LoadAddressablePoolables(["tests/forestTile", "tests/meadowTile"]);
        Poolable first = pool.GetFromPool()!;
        Assert.Equal("tests/forestTile", first.Id);

        first.Activate(0f);
        Assert.NotSame(first, pool.GetFromPool());
        first.Return();

        pool.ReleaseAddressablePoolables();
        Assert.True(first.Exists());
        await pool.LoadAddressablePoolables(["tests/meadowTile", "tests/forestTile"]);
        Assert.Equal("tests/meadowTile", pool.GetFromPool()!.Id);
    }

    public void Dispose() => game.Dispose();

    [Asset("tests/meadowTile")]
    private sealed class MeadowTile : WorldLayout<Poolable>
    {
        protected override void Build(Transform root, Poolable view) { }
    }

    [Asset("tests/forestTile")]
    private sealed class ForestTile : WorldLayout<Poolable>
    {
        protected override void Build(Transform root, Poolable view) { }
    }
}
