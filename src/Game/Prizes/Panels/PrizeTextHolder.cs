namespace Kestrane.Ombrix;

/// <summary>A prize whose picture never changes: only the amount is written.</summary>
public sealed class PrizeTextHolder : PrizePanelItem
{
    [SceneData] internal TextHolder textHolder = null!;

    public override Task Render(object? value)
    {
        textHolder.Render(value ?? "");
        return base.Render(value);
    }
}
