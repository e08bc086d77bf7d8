namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Settings that are needed before there is a login.</summary>
    public Task<Dictionary<string, string>> LoadTitleData(IReadOnlyList<string> keys) =>
        Report("Load_title_data_completed", () => RunHosted(hosted => hosted.GetTitleData(keys)));

    /// <summary>Straight from the hosted account. What the game sells and grants comes with its <see cref="Metadata"/>.</summary>
    public Task<List<CatalogRecord>> GetCatalogItems(string version) => CallHosted(hosted => hosted.GetCatalog(version));
}
