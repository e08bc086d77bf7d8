namespace Kestrane.Ombrix;

/// <summary>The shields that protect the island. Each has its own animations.</summary>
public sealed class Shields : Component
{
    [SceneData] internal List<Rect> shields = [];

    public readonly SceneEvent OnFirstShield = new(), OnSecondShield = new(), OnThirdShield = new();
    public readonly SceneEvent OnFirstShieldRemoved = new(), OnSecondShieldRemoved = new(), OnThirdShieldRemoved = new();

    private bool removeShieldCalled;

    public long shieldIndex { get; private set; }

    public void SetValue(long count, int capacity)
    {
        shieldIndex = count;
        shields.ShowFirst((int)count);
    }

    /// <summary>Adds or removes a shield with an animation. Several that are removed in the same frame count as one.</summary>
    /// <param name="arrival">A new shield appears when this task completes.</param>
    public void AnimateShield(bool isActive, Task? arrival = null)
    {
        if (!isActive)
        {
            removeShieldCalled = true;
            return;
        }

        shieldIndex++;
        ShowNew(shieldIndex, arrival ?? Task.CompletedTask).Forget("Showing a new shield");
    }

    /// <summary>The place that a new shield flies to, counted from 1.</summary>
    public Transform GetPositionOfShield(long index) => shields[index >= 1 && index <= shields.Count ? (int)index - 1 : 0];

    public override void Update(float deltaTime)
    {
        if (!removeShieldCalled)
            return;

        removeShieldCalled = false;
        Pick(shieldIndex, OnFirstShieldRemoved, OnSecondShieldRemoved, OnThirdShieldRemoved)?.Raise();
        shieldIndex--;
    }

    private async Task ShowNew(long number, Task arrival)
    {
        await arrival;

        // The shield may have been used up already.
        if (number <= shieldIndex)
            Pick(number, OnFirstShield, OnSecondShield, OnThirdShield)?.Raise();
    }

    private static SceneEvent? Pick(long number, params ReadOnlySpan<SceneEvent> events) =>
        number >= 1 && number <= events.Length ? events[(int)number - 1] : null;
}
