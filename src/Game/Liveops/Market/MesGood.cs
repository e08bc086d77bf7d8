using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>An item that a market sells, or gives as the reward for a task.</summary>
public sealed class MesGood : Component
{
    /// <summary>The keys that the market adds to the shop's description of an offer.</summary>
    public const string CAN_BE_HAD = "can_be_had", IS_SOLD = "is_sold";

    [SceneData] internal StoreItem item = null!;

    /// <summary>The task that earns the item.</summary>
    [SceneData] internal Component task = null!;
    [SceneData] internal Label taskText = null!;

    /// <param name="offer">As the shop describes it.</param>
    public async Task Render(Dictionary<string, object?> offer)
    {
        await item.Render(offer);

        bool isSold = offer.GetValueOrDefault(IS_SOLD) is true;
        bool isToBeDone = !isSold && offer.GetValueOrDefault("is_task") is true && offer.GetValueOrDefault("task_is_completed") is false;
        task.SceneObject.SetActive(isToBeDone);
        if (isSold)
        {
            item.priceButton!.Hide();
            item.plainButton!.Hide();
        }
        else if (isToBeDone)
        {
            taskText.Text = offer["task_description"] as string ?? "";
            item.plainButton!.Label!.Text = string.Create(CultureInfo.InvariantCulture, $"{offer["task_score"]}/{offer["task_goal"]}");
        }

        item.SetInteractable(offer.GetValueOrDefault(CAN_BE_HAD) is true);
    }
}
