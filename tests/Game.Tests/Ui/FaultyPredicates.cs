using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Ui;

/// <summary>One of the predicates has a popup to show, and fails in a given way. All others have nothing to show.</summary>
internal sealed class FaultyPredicates(string faulty, Func<Task<PopUp?>> render) : PredicateManager
{
    public static IReadOnlyList<Func<Popups, Task<PopUp?>>> Faults { get; } =
        [Throw, FailLater, ShowNothing, FindNothing, FailToBuild, FailToAppear, FailToClose];

    public override IReadOnlyList<Type> GetAvailableTypes() => [typeof(Predicate)];
    public override PredicateRender? GetPredicate(string type) => new Predicate(type == faulty ? render : null);

    private static Task<PopUp?> Throw(Popups popups) => throw new InvalidOperationException("Rendering fails");

    private static async Task<PopUp?> FailLater(Popups popups)
    {
        await popups.Clock.Delay(0.1f);
        throw new InvalidOperationException("Rendering fails in the end");
    }

    private static Task<PopUp?> ShowNothing(Popups popups) => Task.FromResult<PopUp?>(null);
    private static Task<PopUp?> FindNothing(Popups popups) => popups.FindAsync("there is no such popup");
    private static Task<PopUp?> FailToBuild(Popups popups) => popups.FindAsync("unbuildablePopup");
    private static Task<PopUp?> FailToAppear(Popups popups) => popups.FindAsync("shyPopup");
    private static Task<PopUp?> FailToClose(Popups popups) => popups.FindAsync("clingyPopup");

    private sealed class Predicate(Func<Task<PopUp?>>? render) : PredicateRender
    {
        public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
            Task.FromResult(render == null ? 0 : 1);

        public override Task<PopUp?> Render(EventType eventsType) => render!();
    }
}

[Asset("unbuildablePopup")]
internal sealed class UnbuildableLayout : PopupLayout<PopUp>
{
    protected override bool HasCloseButton => false;
    protected override void Build(Rect panel, PopUp popup) => throw new InvalidOperationException("The layout fails");
}

[Asset("shyPopup")]
internal sealed class ShyLayout : PopupLayout<ShyPopup>
{
    protected override void Build(Rect panel, ShyPopup popup) => popup.actionButton = panel.MainButton("OK", Look.Green);
}

[Asset("clingyPopup")]
internal sealed class ClingyLayout : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        popup.close!.OnClick.Add(() => throw new InvalidOperationException("The close button fails"));
        popup.OnClose.Add(() => throw new InvalidOperationException("Closing fails"));
        popup.OnDeactivate += () => throw new InvalidOperationException("Going fails");
    }
}

internal sealed class ShyPopup : PopUp
{
    public override void Enabled() => throw new InvalidOperationException("Showing fails");
}
