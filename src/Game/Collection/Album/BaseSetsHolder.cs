using System.Collections;

namespace Kestrane.Ombrix;

/// <summary>Shows a group of the album's sets, each in its own view.</summary>
public abstract class BaseSetsHolder : Component
{
    [SceneData] internal ILayout<SetOfCollection> setTemplate = null!;
    [SceneData] internal Rect gridTransform = null!;

    private readonly List<SetOfCollection> sets = [];

    /// <summary>Raised with the set's id when the animation of a full set, or of a set with its first card, starts.</summary>
    public event Action<string>? OnSetCompleteAction, OnSetUnlockAction;

    protected IReadOnlyList<SetOfCollection> Sets => sets;
    public int TotalCards { get; private set; }
    public int CollectedCards { get; private set; }

    /// <param name="dynamicImagesData">By set id.</param>
    /// <returns>One task for each set, which completes when its pictures are loaded.</returns>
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
            bool isNew = i == sets.Count;
            if (isNew)
                AddSet(onClickOfSetItem);
            if (dynamicImagesData?[id] is { } images)
                set = new Dictionary<string, object?>(set) { ["dynamicImages"] = images };

            drawing.Add(sets[i].RenderSet(set));
            if (isNew)
                sets[i].ShowProgress(set);
            TotalCards += set.Number("totalCardCount");
            CollectedCards += set.Number("cardsCount");
        }

        sets.ShowFirst(setValues.Count);

        return drawing;
    }

    /// <summary>Completes when the animations of all sets have ended.</summary>
    public Task OnEnterPage(IReadOnlyList<IReadOnlyDictionary<string, object?>> setsData) =>
        Task.WhenAll(sets.Zip(setsData, (view, set) => view.RenderProgress(set)));

    public virtual void SetInteractable(bool isInteractable)
    {
        foreach (SetOfCollection set in sets)
            set.SetInteractable(isInteractable);
    }

    /// <summary>Called once for each set's view.</summary>
    protected virtual void OnSetCreated(int index)
    {
    }

    protected Task ForAll(Func<SetOfCollection, Task> action) => Task.WhenAll(sets.Select(action));

    private void AddSet(Action<string> onClick)
    {
        SetOfCollection view = gridTransform.Add(setTemplate);
        sets.Add(view);
        view.OnSetComplete.Add(() => OnSetCompleteAction.Raise(view.setId));
        view.OnSetUnlock.Add(() => OnSetUnlockAction.Raise(view.setId));
        view.OnClickOnSet = () => onClick(view.setId);
        OnSetCreated(sets.Count - 1);
    }
}
