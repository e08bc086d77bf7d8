using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>What others have done meanwhile, latest first.</summary>
public sealed class News : PopUp
{
    [SceneData] internal List<NewsRow> items = [];

    public readonly SceneEvent onLoadingStarted = new(), onLoadingEnded = new(), onEmptyList = new(), onNotEmptyList = new();

    /// <summary>The player wants to pay somebody back.</summary>
    public readonly SceneEvent<NewsItem> OnRevenge = new();
    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();

    public override void Created()
    {
        base.Created();
        foreach (NewsRow row in items)
        {
            row.OnRevenge.Add(OnRevenge.Raise);
            row.onAvatarTapped += OnAvatarTapped.Raise;
        }
    }

    /// <param name="templates">By the news's types. {0} is the other one's name, {1} the number of coins.</param>
    public async Task Render(Task<NewsList> news, IReadOnlyDictionary<int, string> templates)
    {
        onLoadingStarted.Raise();
        IReadOnlyList<NewsItem> all = [];
        try
        {
            all = (await news).Items;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.Note($"The news can't be read: {failure.Message}");
        }

        for (int i = 0; i < items.Count; i++)
            items[i].Render(i < all.Count ? all[i] : null, templates);
        (all.Count > 0 ? onNotEmptyList : onEmptyList).Raise();
        onLoadingEnded.Raise();
    }
}
