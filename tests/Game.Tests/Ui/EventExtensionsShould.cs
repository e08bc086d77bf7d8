using Kestrane.Tarnhold;

namespace Kestrane.Tests.Ui;

public sealed class EventExtensionsShould
{
    [Fact]
    public void CallASingleUseCallbackOnce()
    {
        var clicked = new SceneEvent();
        int calls = 0;
        clicked.AddSingleUseCallback(() =>
        {
            calls++;
            clicked.Raise();
        });

        clicked.Raise();
        clicked.Raise();

        Assert.Equal(1, calls);
    }
}
