/*
 * Checks how events are gathered, sent, repeated and refused on their way to a sender. The sender
 * is a recording one: Send notes the size of each list in sent and keeps its answer callback in
 * answers, so a test decides later, by index, whether that list has succeeded. The dispatcher
 * tests move a fake clock, while the StoringEventSenderProxy tests are driven by the answers
 * alone.
 */
using Jorn.Events;
using Microsoft.Extensions.Time.Testing;

namespace Kestrane.Services.Tests;

public class BufferedStreamShould
{
    private readonly FakeTimeProvider clock = FakeClock.Start();
    private readonly List<int> sent = [];
    private readonly List<Action<bool>> answers = [];

    [Fact]
    public void SendAfterEnoughEventsOrSomeTime()
    {
        using BufferingEventDispatcher dispatcher = new(new DelegateEventSender(Send));
        List<int> failed = [];
        dispatcher.SendFailed += events => failed.Add(events.Length);
        Dispatch(dispatcher, 10);
        Assert.Equal([10], sent);
        Dispatch(dispatcher, 9);
        // Nine events are one short of the ten that went out at once, so after 9.9 seconds they
        // must still be held.
        clock.Advance(TimeSpan.FromSeconds(9.9));
        Assert.Equal([10], sent);
        clock.Advance(TimeSpan.FromSeconds(0.1));
        dispatcher.Flush();
        Assert.Equal([10, 9], sent);
        // A true answer is silent; the false one for the second list reports its 9 events.
        answers[0](true);
        answers[1](false);
        Assert.Equal([9], failed);
    }

    [Fact]
    public void ReportEventsWhoseSenderThrows()
    {
        using BufferingEventDispatcher dispatcher = new(new DelegateEventSender((_, _) => throw new InvalidOperationException()));
        List<int> failed = [];
        dispatcher.SendFailed += events => failed.Add(events.Length);
        Dispatch(dispatcher, 2);
        // The exception must stay inside the dispatcher and count as a failed answer for both
        // events.
        clock.Advance(TimeSpan.FromSeconds(10));
        Assert.Equal([2], failed);
    }

    [Fact]
    public void RepeatAFailedListBeforeTheNext()
    {
        StoringEventSenderProxy proxy = new(new DelegateEventSender(Send));
        proxy.SendEvents(NewEvents(1), _ => { });
        answers[0](false);
        Assert.Equal(1, proxy.UnsentCount);
        // The new list makes the proxy repeat the failed one. The two new events must wait until
        // that repeat has succeeded, or they would overtake the older one.
        proxy.SendEvents(NewEvents(2), _ => { });
        Assert.Equal([1, 1], sent);
        answers[1](true);
        Assert.Equal([1, 1, 2], sent);
        answers[2](true);
        Assert.Equal(0, proxy.UnsentCount);
    }

    [Fact]
    public void RepeatAFailedListWhenNewEventsCome()
    {
        StoringEventSenderProxy proxy = new(new DelegateEventSender(Send));
        proxy.SendEvents(NewEvents(1), _ => { });
        proxy.SendEvents(NewEvents(2), _ => { });
        // The second list came while the first was unanswered, so this failure leads to a repeat
        // at once. When the repeat fails too, nothing more is sent until something new comes.
        // UnsentCount counts lists: 2 here, although they hold 3 events.
        answers[0](false);
        Assert.Equal([1, 1], sent);
        answers[1](false);
        Assert.Equal((2, 2), (sent.Count, proxy.UnsentCount));
    }

    [Fact]
    public void GoOnAfterASenderThatThrows()
    {
        int calls = 0;
        StoringEventSenderProxy proxy = new(new DelegateEventSender((_, answer) =>
        {
            if (calls++ == 0)
                throw new InvalidOperationException();
            answer(true);
        }));
        proxy.SendEvents(NewEvents(1), _ => { });
        proxy.SendEvents(NewEvents(2), _ => { });
        // Call 1 throws, call 2 repeats the first list and call 3 sends the second.
        Assert.Equal((3, 0), (calls, proxy.UnsentCount));
    }

    [Fact]
    public void RefuseEventsThatContradictTheCatalogue()
    {
        EventsConfiguration catalogue = new(new Dictionary<string, EventDefinition>
        {
            ["known"] = new(new Dictionary<string, IFieldDefinition> { ["a"] = new StaticFieldDefinition("fixed", "given") }, 100, "known")
        }, new Dictionary<string, IFieldDefinition>());
        using BufferingEventDispatcher dispatcher = new(new DelegateEventSender(Send)) { MaxQueueSize = 1 };
        EventStream stream = new(new AmbientContext(), dispatcher, new EventStreamSettings(), catalogue);
        stream.SendAsync(new Event("known", [new("fixed", "given")]));
        // The static field has the value "given" in the catalogue, so "other" contradicts it. With
        // a queue size of 1 an accepted event is sent at once, which makes sent show that neither
        // refused event got through.
        Assert.Throws<InvalidOperationException>(() => stream.SendAsync(new Event("known", [new("fixed", "other")])));
        Assert.Throws<ArgumentException>(() => stream.SendAsync(new Event("unknown", [])));
        Assert.Equal([1], sent);
    }

    private void Send(IReadOnlyList<Event> events, Action<bool> answer)
    {
        sent.Add(events.Count);
        answers.Add(answer);
    }

    private static Event[] NewEvents(int count) => [.. Enumerable.Range(0, count).Select(RunningStream.NewEvent)];

    private static void Dispatch(BufferingEventDispatcher dispatcher, int count) =>
        Array.ForEach(NewEvents(count), dispatcher.Dispatch);
}
