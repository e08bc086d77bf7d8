namespace Kestrane.Ombrix;

/// <summary>The shields that guard the island, each with its own motions of coming and going.</summary>
public sealed class Shields : Component
{
    /// <summary>From the first one on.</summary>
    [SceneData] internal List<Rect> shields = [];

    public readonly SceneEvent OnFirstShield = new(), OnSecondShield = new(), OnThirdShield = new();
    public readonly SceneEvent OnFirstShieldRemoved = new(), OnSecondShieldRemoved = new(), OnThirdShieldRemoved = new();

    private bool removeShieldCalled;

    public long shieldIndex { get; private set; }

    public void SetValue(long count, int capacity)
    {
        shieldIndex = count;
        for (int i = 0; i < shields.Count; i++)
            shields[i].SceneObject.SetActive(i < count);
    }

    /// <summary>One more, or one less. Several that go in one frame count as one.</summary>
    /// <param name="arrival">Until then a new one isn't seen.</param>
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

    /// <summary>Where a shield flies to, counted from 1.</summary>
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

        // It may have been needed already.
        if (number <= shieldIndex)
            Pick(number, OnFirstShield, OnSecondShield, OnThirdShield)?.Raise();
    }

    private static SceneEvent? Pick(long number, params ReadOnlySpan<SceneEvent> events) =>
        number >= 1 && number <= events.Length ? events[(int)number - 1] : null;
}
