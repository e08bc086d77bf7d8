namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Reads settings that are needed before the login.</summary>
    public Task<Dictionary<string, string>> LoadTitleData(IReadOnlyList<string> keys) =>
        Report("Load_title_data_completed", () => RunHosted(hosted => hosted.GetTitleData(keys), isNeeded: true));

    /// <summary>The hosted account's own catalog. The game uses the one in <see cref="Tarnhold.Metadata"/>.</summary>
    public Task<List<CatalogRecord>> GetCatalogItems(string version) => CallHosted(hosted => hosted.GetCatalog(version));
}
