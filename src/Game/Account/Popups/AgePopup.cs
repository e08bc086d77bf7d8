using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Asks how old the player is. It can be confirmed once there is a number.</summary>
public sealed class AgePopup : DynamicPopup
{
    [SceneData] internal InputField input = null!;

    public int Value { get; private set; }

    public override void Started()
    {
        base.Started();
        input.OnChange.Add(OnInputValueChanged);
        input.OnEnter.Add(OnEnter);
        OnInputValueChanged(input.Text);
    }

    public override void Enabled()
    {
        base.Enabled();

        // The age of the player who was asked before.
        input.Text = "";
        input.Focus();
    }

    private void OnEnter()
    {
        if (confirmButton is { IsInteractable: true } confirm)
            confirm.Click();
        else
            input.Focus();
    }

    private void OnInputValueChanged(string typed)
    {
        bool isNumber = int.TryParse(typed, NumberStyles.Integer, CultureInfo.InvariantCulture, out int age);
        if (isNumber)
            Value = age;
        UpdateConfirmButton(isNumber, "");
    }
}
