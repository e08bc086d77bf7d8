using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A button to build everything that the player's coins pay for. It is hidden while there is nothing to buy.</summary>
public sealed class IslandBuildAllButton : Component
{
    [SceneData] internal Button button = null!;
    [SceneData] internal Label titleText = null!, priceText = null!, originalPriceText = null!, xpText = null!, stText = null!;

    /// <summary>Shown if the buildings also bring energy.</summary>
    [SceneData] internal Rect energy = null!;

    /// <summary>Shown while the whole island is discounted.</summary>
    [SceneData] internal Image saleRibbon = null!;
    [SceneData] internal Label saleText = null!;
    [SceneData] internal string buildAllTitle = "Build all";
    [SceneData] internal string buildSomeTitleFormat = "Build {0}";

    public readonly SceneEvent OnShow = new(), OnHide = new(), OnClick = new();

    private BuildAllState currentState;
    private bool isVisible, isRootPanelVisible;

    public override void Created()
    {
        base.Created();
        button.OnClick.Add(OnClick.Raise);
    }

    public void Render(BuildAllButtonModel model)
    {
        currentState = model.State;
        if (model.State != BuildAllState.Hidden)
        {
            titleText.Text = model.State == BuildAllState.BuildAll
                ? buildAllTitle
                : string.Format(CultureInfo.InvariantCulture, buildSomeTitleFormat, model.ItemsCount);
            (priceText.Text, originalPriceText.Text) = (Write(model.TotalCost), Write(model.TotalOriginalCost));
            (xpText.Text, stText.Text) = (Write(model.TotalXp), Write(model.TotalSt));
            energy.SceneObject.SetActive(model.TotalSt > 0);
            bool isSale = model.TotalCost != model.TotalOriginalCost;
            originalPriceText.SceneObject.SetActive(isSale);
            saleRibbon.SceneObject.SetActive(isSale);
            if (isSale)
                saleText.Text = WriteSale(model.TotalCost, model.TotalOriginalCost);
        }

        Refresh();
    }

    /// <summary>Hides the button together with the panel of the selected building.</summary>
    public void SetRootPanelVisible(bool isVisible)
    {
        isRootPanelVisible = isVisible;
        Refresh();
    }

    public void SetInteractable(bool isInteractable) => button.IsInteractable = isInteractable;

    /// <summary>Writes a discount: "-25%".</summary>
    internal static string WriteSale(long price, long original) =>
        string.Create(CultureInfo.InvariantCulture, $"-{100d - 100d * price / original:0}%");

    private static string Write(long amount) => amount.ToString("N0", CultureInfo.InvariantCulture);

    private void Refresh()
    {
        bool isDue = isRootPanelVisible && currentState != BuildAllState.Hidden;
        if (isDue == isVisible)
            return;

        isVisible = isDue;
        (isDue ? OnShow : OnHide).Raise();
    }
}
