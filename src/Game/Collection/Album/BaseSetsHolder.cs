using System.Collections;

namespace Kestrane.Ombrix;

/// <summary>Shows some of the album's sets, each in a view of its own.</summary>
public abstract class BaseSetsHolder : Component
{
    [SceneData] internal ILayout<SetOfCollection> setTemplate = null!;
    [SceneData] internal Rect gridTransform = null!;

    private readonly List<SetOfCollection> sets = [];

    /// <summary>With the set's id: the view begins to show that it is full, or that it has its first card.</summary>
    public event Action<string>? OnSetCompleteAction, OnSetUnlockAction;

    public int TotalCards { get; private set; }
    public int CollectedCards { get; private set; }
    public bool HasSets => sets.Count > 0;

    /// <param name="dynamicImagesData">By the set's id.</param>
    /// <returns>Each ends when the set's pictures are there.</returns>
    public List<Task> RenderSets(
        IReadOnlyList<IReadOnlyDictionary<string, object?>> setValues, IDictionary? dynamicImagesData,
        Action<string> onClickOfSetItem)
    {
        (TotalCards, CollectedCards) = (0, 0);
        List<Task> drawing = [];
        for (int i = 0; i < setValues.Count; i++)
        {
            IReadOnlyDictionary<string, object?> set = setValues[i];
            string id = set.Text("id");
            if (i == sets.Count)
                AddSet(onClickOfSetItem);
            if (dynamicImagesData?[id] is { } images)
                set = new Dictionary<string, object?>(set) { ["dynamicImages"] = images };

            drawing.Add(sets[i].RenderSet(set));
            TotalCards += set.Number("totalCardCount");
            CollectedCards += set.Number("cardsCount");
        }

        return drawing;
    }

    /// <summary>Ends when all that is new about the sets has been seen.</summary>
    public Task OnEnterPage(IReadOnlyList<IReadOnlyDictionary<string, object?>> setsData) =>
        Task.WhenAll(sets.Zip(setsData, (view, set) => view.RenderProgress(set)));

    public virtual void SetInteractable(bool isInteractable)
    {
        foreach (SetOfCollection set in sets)
            set.SetInteractable(isInteractable);
    }

    protected Task ForAll(Func<SetOfCollection, Task> action) => Task.WhenAll(sets.Select(action));

    private void AddSet(Action<string> onClick)
    {
        SetOfCollection view = gridTransform.Add(setTemplate);
        sets.Add(view);
        view.OnSetComplete.Add(() => OnSetCompleteAction.Raise(view.setId));
        view.OnSetUnlock.Add(() => OnSetUnlockAction.Raise(view.setId));
        view.OnClickOnSet = () => onClick(view.setId);
    }
}
