namespace Kestrane.Ombrix;

/// <summary>Shows one greeting after the other while the game loads.</summary>
public sealed class GreetingMessageHandler : Component
{
    [SceneData] internal Label greetingMessage = null!;

    /// <summary>Hides and shows the message, so that its animation starts again.</summary>
    public void DisplayMessage(string message)
    {
        greetingMessage.Hide();
        greetingMessage.Text = message;
        greetingMessage.Show();
    }
}
